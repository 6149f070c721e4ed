// Keeps the stage's camera behind the hero: it follows him along the room, but never sideways.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class CameraFollow : public Component {
public:
    float Smooth = 4;               // fraction of the remaining distance per second
    Vector3 Offset{5.5f, 20, -14};  // x is absolute, y and z are relative to the target
    // Limits that keep it from looking beyond the ends of the room.
    float Southmost = -std::numeric_limits<float>::infinity(), Northmost = -Southmost;

    void SettargetNull();

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    Routine JumpToGoal();
    bool FindTarget();
    Vector3 Goal() const;

    bool _followPlayer = true;
    Ref<SceneObject> _target;
};
