// What closes a level off until it is cleared. Nobody tells an exit to open: each one looks at the
// stage in every frame. Pieces from a pool are made ready for the new level by Initialize.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "game/services/IPooledObject.h"

class Animator;
class Collider;
class Label;
class WayObstacle;

// The common rules. Opening begins once for each level.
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
    virtual bool MayBegin() const { return true; }
    void ExpectCrate();  // on a run's last level

    Ref<WayObstacle> obstacle;
    Ref<SceneObject> effect;  // appears some time after the opening began
    float effectDelay = 0;
    std::string sound = "GateOpen";
    Routine EnableEffect();
    void HideEffect();
    void MoveParts(bool isOpen);  // as its animator has them move

private:
    bool isOpening = false;
    int level = -1;  // for which it was made ready
};

class DoorRotation : public StageExit {  // swings
public:
    void Initialize() override;

private:
    Rules GetRules() const override { return {true, true, true, true}; }
    void Open() override { StartRoutine(OpenDoor()); }
    void Close() override;
    Routine OpenDoor();

    float OffsetDor = 110;  // the open yaw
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
    float OpenDoorPosition = 0;  // its x
    Vector3 _closePostition;
    float _startX = 0;
};

class OpenSnowGate : public StageExit {  // bursts
public:
    void Initialize() override;

private:
    Rules GetRules() const override { return {true, true, false, true}; }
    void Open() override { StartRoutine(OpenDoor()); }
    void Close() override;
    Routine OpenDoor();
};

class SpaceGate : public StageExit {
public:
    void Initialize() override;

private:
    Rules GetRules() const override { return {false, true, false, true}; }
    void Open() override { SetOpen(true); }
    void Close() override { SetOpen(false); }
    void SetOpen(bool isOpen);
};

class Bridge : public StageExit {  // comes down, and bounces
public:
    void Initialize() override;

private:
    Rules GetRules() const override { return {false, false, true, false}; }
    void OnFirstFrame() override;
    bool MayBegin() const override;
    void Open() override { StartRoutine(WaitForRotate()); }
    Routine WaitForRotate();
    void SetBlocked(bool isBlocked);

    float OffsetBridge = 0;  // the lowered pitch
    float SmoothRotation = 120, UpDownBridgeSpeed = 60;
    Ref<SceneObject> _bridgeNavMeshobstacle, _spownPuffEffect;
    Template<> _puffEffect;
};

class BridgeUnderground : public Component, public IPooledObject {  // comes up
public:
    void Initialize() override;

protected:
    void OnFrame() override;

private:
    void SetBlocked(bool isBlocked);
    Ref<SceneObject> BridgeNavMeshobstacle;
    float MoveSpeed = 2;
};

class DrawBridge : public Component {  // its chains, one unit long, reach to it
protected:
    void OnFrame() override;

private:
    Ref<SceneObject> chains, closePoint;
};

class LevelGateText : public Component, public IPooledObject {  // the number of the room
public:
    void Initialize() override;

protected:
    void OnFirstFrame() override;

private:
    Ref<Label> Text;
};
