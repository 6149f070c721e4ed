// Bonus rooms beside a run, reached through portals. In a good one, crates give rewards until time
// is up; in a bad one, the way back opens once all enemies are beaten.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "game/Enumerations.h"

namespace GamesparksData {
struct LevelData;
}
class Collider;

class BonusRoom : public Component {
public:
    static bool Is(const std::string& scene);
    // Makes up a level record for the room, set in the same world as the level before it.
    static GamesparksData::LevelData RecordOf(const std::string& scene,
                                              const GamesparksData::LevelData& previousLevel,
                                              BonusLevelType type);

protected:
    void OnDestroy() override;

    Vector3 PlayerStartPosition{5.5f, 0, -5};

private:
    std::string hour;  // of its weather, such as "NIGHT"; empty for the day
};

class GoodBonusLevelControl : public BonusRoom {
public:
    static inline Ref<GoodBonusLevelControl> Instance;
    bool StartTime = false;  // true once the opening countdown is over

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine CountDown();
    void ShowTime() const;

    float Timer = 20, _resetTimer = 20;  // seconds
};

class BadBonusLevelControl : public BonusRoom {
public:
    static inline Ref<BadBonusLevelControl> Instance;

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
};

// The portal back from a bonus room. It opens some time after the last enemy has died.
class PortalBack : public Component {
protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerStay(Collider* other) override;

private:
    void Enable();

    bool isBadPortalBack = false;
    Ref<Collider> _collider;
    Ref<SceneObject> light;  // shows that it is open
    bool _portalEnabled = false;
};

class BonusLevelDecorations : public Component {  // bob up and down
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    float Speed = 0.5f, DistanceToMove = 0.4f;
    Vector3 _startPosition, _newPosition;
};

class RandomPowerupInstantiate : public Component {  // places a random one of its power-ups
protected:
    void OnFirstFrame() override;

private:
    std::vector<Template<>> _powerups;
};
