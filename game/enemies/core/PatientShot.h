// Shots that wait out every pause, whoever has caused it, and end at the first player or wall.
#pragma once

#include "engine/SceneObject.h"
#include "game/enemies/core/EnemyShot.h"

class PlayerBehavior;

class PatientShot : public StraightShot {
public:
    PatientShot() { InPause = ::InPause::Wait; }

protected:
    void OnFirstFrame() override {}  // as fast as its thrower wants it
    void OnTriggerEnter(Collider* other) override;
    virtual void Hit(PlayerBehavior& player) = 0;
    virtual void End() { object->Destroy(); }
};

// Weaves: what one sees and is hit by circles around the way.
class Oscilator : public PatientShot {
public:
    Ref<SceneObject> RotatingObject;
    float Speed = 4;      // of the circling, radians a second
    float Width = 0.8f;   // how far to the sides
    float Depth = 0.4f;   // and along the way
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
