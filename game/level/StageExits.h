// Exits that stay closed until the level is cleared. Nothing tells an exit to open: each checks the
// stage in every frame. Initialize prepares pieces from a pool for the new level.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "game/services/IPooledObject.h"

class Animator;
class Collider;
class Label;
class NavObstacle;

// Rules shared by all exits. Each opens at most once per level.
class StageExit : public Component, public IPooledObject {
public:
    void Initialize() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

    struct Rules {
        bool waitsForCinematic = false;
        bool waitsForCrate = false;
        bool opensInTutorial = false;
        bool closesForNewEnemies = false;
    };
    virtual Rules GetRules() const = 0;
    virtual void Open() = 0;
    virtual void Close() {}
    virtual bool CanOpen() const { return true; }

    Ref<NavObstacle> obstacle;
    Ref<SceneObject> effect;  // appears effectDelay seconds after the exit starts to open
    float effectDelay = 0;
    std::string sound = "GateOpen";
    Routine EnableEffect();
    void HideEffect();
    void MoveParts(bool isOpen);  // through its animator

private:
    bool isOpening = false;
    int level = -1;  // the level it was last initialized for
};

class DoorRotation : public StageExit {  // swings
    Rules GetRules() const override { return {true, true, true, true}; }
    void Open() override { StartRoutine(OpenDoor()); }
    void Close() override;
    Routine OpenDoor();

    float OffsetDor = 110;  // yaw when open
    float SmoothRotation = 3;
};

class DoorMove : public StageExit {  // slides
public:
    void Initialize() override;

private:
    Rules GetRules() const override { return {true, true, true, false}; }
    void OnFirstFrame() override;
    void Open() override { StartRoutine(OpenDoor()); }
    void Close() override;
    Routine OpenDoor();

    float DoorSpeed = 3;
    float OpenDoorPosition = 0;  // x when open
    Vector3 _closePostition;
    float _startX = 0;
};

class OpenSnowGate : public StageExit {  // bursts open
    Rules GetRules() const override { return {true, true, false, true}; }
    void Open() override { StartRoutine(OpenDoor()); }
    void Close() override;
    Routine OpenDoor();
};

class SpaceGate : public StageExit {
    Rules GetRules() const override { return {false, true, false, true}; }
    void Open() override { SetOpen(true); }
    void Close() override { SetOpen(false); }
    void SetOpen(bool isOpen);
};

class Bridge : public StageExit {  // comes down and bounces
public:
    void Initialize() override;

private:
    Rules GetRules() const override { return {false, false, true, false}; }
    void OnFirstFrame() override;
    bool CanOpen() const override;
    void Open() override { StartRoutine(WaitForRotate()); }
    Routine WaitForRotate();
    void SetBlocked(bool isBlocked);

    float OffsetBridge = 0;  // pitch when lowered
    float SmoothRotation = 120, UpDownBridgeSpeed = 60;
    Ref<SceneObject> _bridgeNavMeshobstacle, _spownPuffEffect;
    Template<> _puffEffect;
};

class BridgeUnderground : public Component, public IPooledObject {  // rises
public:
    void Initialize() override;

protected:
    void OnFrame() override;

private:
    void SetBlocked(bool isBlocked);
    Ref<SceneObject> BridgeNavMeshobstacle;
    float MoveSpeed = 2;
};

class DrawBridge : public Component {  // its chains, one unit long, are stretched to closePoint
protected:
    void OnFrame() override;

private:
    Ref<SceneObject> chains, closePoint;
};

class LevelGateText : public Component, public IPooledObject {  // shows the number of the room
public:
    void Initialize() override;

protected:
    void OnFirstFrame() override;

private:
    Ref<Label> Text;
};
