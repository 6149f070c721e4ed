// Enemies that fly across the arena in straight legs, turning to a player in between.
#pragma once

#include "game/enemies/core/WalkTask.h"

class GlidingEnemy : public NonMatrixMovingEnemies {
public:
    Vector3 NewPosition;  // end of the current leg

    virtual void GetRandomXandZ(float x, float z);  // sets it, keeping the height
    void SetTarget(SceneObject* target) override;   // remembers the target's current position
    void SetRotationSpeed(float speed) { _rotationSpeed = speed; }  // degrees a second
    bool AtDestination() const;

    void Move() override;

protected:
    Ref<SceneObject> _target;
    Vector3 _destinationPosition;
    float _rotationSpeed = 200;
};

// Base classes for their tasks.
class GlideTask : public TimedTask<GlidingEnemy> {
public:
    float TimeDurationMin = 1, TimeDurationMax = 2.5f;  // longest duration of a leg, in seconds
    float RotationSpeed = 200;
    float Margin = 0.5f;  // between the end of a leg and the walls

protected:
    void OnStart() override;
    virtual Vector3 ChoosePlace() const;  // where the leg ends

private:
    bool IsDone() override { return enemy->AtDestination(); }
    void OnEnd() override { enemy->StopMove(); }
};

// Stays near the middle of the arena.
class StrollTask : public GlideTask {
public:
    float Distance = 0;  // minimum length of a leg

private:
    Vector3 ChoosePlace() const override;
};

class GlideTurnTask : public FaceTask<GlidingEnemy> {
    float Tolerance() const override { return 0.2f; }
};
