// Keeps the stage's camera behind the hero: it follows along the room and never to the sides.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class CameraFollow : public Component {
public:
    float Smooth = 4;               // part of the way a second
    Vector3 Offset{5.5f, 20, -14};  // x is a place, the others are added to the target's
    // Where it stops, so that it looks at the room and not beyond its ends.
    float Southmost = -std::numeric_limits<float>::infinity(), Northmost = -Southmost;

    void SettargetNull();

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    Routine Arrive();
    bool FindTarget();
    Vector3 Goal() const;

    bool _followPlayer = true;
    Ref<SceneObject> _target;
};
