// Portals that lift the hero out of a level and lower him into the next one. Their clips call the
// steps.
#pragma once

#include <functional>
#include <string>

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "game/Enumerations.h"

class Animator;

class GoodPotral : public Component {  // of both kinds
public:
    // Below the hero, towards a bonus room: for wheels and the game's makers. The run goes on with
    // its next level when he comes back.
    static void Open(bool isGood, BonusLevelType bonusLevelType);
    static GoodPotral* New(bool isGood);

    void InitBeamDown();  // he arrives
    void InitBeamToBonus(BonusLevelType bonusLevelType);
    void InitBeamToReturn(bool isBad);

    // Steps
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
    void SetHeroFree() const;
    Routine Arrive();
    Routine Teleport();
    Routine Carry(Vector3 to, bool isArriving);
    Routine FadeAway();

    Ref<Animator> anim;
    float beamUpHeight = 7;
    float beamUpSpeed = 2;  // beams a second
    std::string room;       // where it leads
    std::function<void()> teleportAction;
    BonusLevelType _bonusLevelType = BonusLevelType::Regular;
    bool isLifted = false;  // the hero, by this portal
};
