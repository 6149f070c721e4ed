// Enemies that fly in straight legs to anywhere in the arena, and turn to somebody between them.
#pragma once

#include "game/enemies/core/WalkTask.h"

class GlidingEnemy : public NonMatrixMovingEnemies {
public:
    Vector3 NewPosition;  // the end of this leg

    virtual void GetRandomXandZ(float x, float z);                  // chooses it; the height stays
    void SetTarget(SceneObject* target) override;                   // where he stands now
    void SetRotationSpeed(float speed) { _rotationSpeed = speed; }  // degrees a second
    bool AtDestination() const;

    void Move() override;

protected:
    Ref<SceneObject> _target;
    Vector3 _destinationPosition;
    float _rotationSpeed = 200;
};

// Bases of their tasks.
class GlideTask : public TimedTask<GlidingEnemy> {
public:
    float TimeDurationMin = 1, TimeDurationMax = 2.5f;  // the longest leg, in seconds
    float RotationSpeed = 200;
    float Margin = 0.5f;  // between its end and the walls

protected:
    void OnStart() override;
    virtual Vector3 ChoosePlace() const;  // its end

private:
    bool IsDone() override { return enemy->AtDestination(); }
    void OnEnd() override { enemy->StopMove(); }
};

// Keeps to the middle of the arena.
class StrollTask : public GlideTask {
public:
    float Distance = 0;  // from where it stands; each leg is longer

private:
    Vector3 ChoosePlace() const override;
};

class GlideTurnTask : public FaceTask<GlidingEnemy> {
    float Tolerance() const override { return 0.2f; }
};
