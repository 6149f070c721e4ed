// Shots that wait during any pause, whatever its cause, and end at the first player or wall.
#pragma once

#include "engine/SceneObject.h"
#include "game/enemies/core/EnemyShot.h"

class PlayerBehavior;

class PatientShot : public StraightShot {
public:
    PatientShot() { InPause = ::InPause::Wait; }

protected:
    void OnFirstFrame() override {}  // keeps the speed that its thrower set
    void OnTriggerEnter(Collider* other) override;
    virtual void Hit(PlayerBehavior& player) = 0;
    virtual void End() { object->Destroy(); }
};

// Weaves: the part that is visible and does the damage circles around the flight path.
class Oscilator : public PatientShot {
public:
    Ref<SceneObject> RotatingObject;
    float Speed = 4;      // of the circling, in radians a second
    float Width = 0.8f;   // radius to the sides
    float Depth = 0.4f;   // radius along the path
    float MoveSpeed = 5;  // units a second

protected:
    void OnFirstFrame() override;
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
    void Hit(PlayerBehavior& player) override;

private:
    void Circle();
    float _timeCounter = 0;
};
