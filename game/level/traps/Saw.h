// A blade that runs back and forth on a rail. The damage comes from a Spike on it.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/stage/TileReceiver.h"
#include "game/stage/sound/SoundLoop.h"

class Saw : public Component {
public:
    float Speed = 2.5f;                                        // units per second
    Ref<SceneObject> PositionOfFirstBase, PositionOfLastBase;  // the ends of its rail
    // Starts with the level and pauses with it, in step with all other traps. Otherwise it never
    // pauses.
    bool isOnStageTime = false;

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    float Vector3::*axis = &Vector3::x;
    float _firstPosition = 0, _lenght = 0;
    double stageTime = 0;
    SoundLoop whirring;
};

// The rail under a saw, as long as the room's plan makes it.
class SawRail : public Component, public TileReceiver {
public:
    void ReceiveTiles(const std::vector<Vector3>& middles) override;

private:
    Ref<SceneObject> bar;  // one unit long
    Ref<SceneObject> firstBase, lastBase, blade;
};
