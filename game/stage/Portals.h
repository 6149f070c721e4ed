// Portals that lift the hero out of a level and lower him into the next one. Animation events
// trigger the steps.
#pragma once

#include <functional>
#include <string>

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "game/Enumerations.h"

class Animator;

class GoodPotral : public Component {  // bad portals are of this class, too
public:
    // Opens below the hero and leads to a bonus room; for reward wheels and developers. When he
    // returns, the run continues with the next level.
    static void Open(bool isGood, BonusLevelType bonusLevelType);
    static GoodPotral* New(bool isGood);

    void InitBeamDown();  // the hero arrives
    void InitBeamToBonus(BonusLevelType bonusLevelType);
    void InitBeamToReturn(bool isBad);

    // ---- Animation events ----
    void ActivatePortal();
    void StartBeamUp();
    void StartBeamDown();
    void BeamUpPlayerCoroutine();
    void BeamDownPlayerCoroutine();
    void DestroyObject();

protected:
    void OnDestroy() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Init();
    void Open(const char* trigger);
    void BonusLevelTeleport();
    void Lift();
    void ReleaseHero() const;
    Routine Arrive();
    Routine Teleport();
    Routine Carry(Vector3 to, bool isArriving);
    Routine FadeAway();

    Ref<Animator> anim;
    float beamUpHeight = 7;
    float beamUpSpeed = 2;  // 1 / seconds that the hero takes to rise or sink
    std::string room;       // the room it leads to
    std::function<void()> teleportAction;
    BonusLevelType _bonusLevelType = BonusLevelType::Regular;
    bool isLifted = false;  // this portal has lifted the hero
};
