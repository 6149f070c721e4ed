// A blade that runs to and fro on a rail. What hurts on it is a Spike.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/stage/TakesTiles.h"
#include "game/stage/sound/SoundLoop.h"

class Saw : public Component {
public:
    float Speed = 2.5f;                                        // units a second
    Ref<SceneObject> PositionOfFirstBase, PositionOfLastBase;  // the ends of its rail
    // Starts with the level and waits in its pauses, in one beat with all other traps. Else it
    // knows no pause.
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

// Lies under a saw, as long as the room wants it.
class SawRail : public Component, public TakesTiles {
public:
    void TakeTiles(const std::vector<Vector3>& middles) override;

private:
    Ref<SceneObject> bar;  // of one unit's length
    Ref<SceneObject> firstBase, lastBase, blade;
};
