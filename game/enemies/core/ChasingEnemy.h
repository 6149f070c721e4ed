// Enemies that chase a player along rows and columns, and turn at corners.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/WalkTask.h"

class ChasingEnemy : public MatrixMovingEnemies {
public:
    float FasterTime = 0.5f, SlowerTime = 1;  // seconds until it replans its path
    float TimeIfStuckSomewhere = 0.6f;        // longest sidestep, in seconds

    virtual void SetTarget(SceneObject* target) { _target = target; }
    void SetRotationSpeed(float speed) { _rotationSpeed = speed; }  // degrees a second

    void Move() override;

protected:
    void OnFrame() override;
    void BeginMoving(SceneObject& target);  // starts the chase, already facing the way it will go

    Ref<SceneObject> _target;

private:
    void PlanPath();
    bool WalkTowards(Vector3 goal);
    Vector3 TileCenter() const;
    void DetectContact();

    float _rotationSpeed = 360;
    Vector3 _destination, _prevDestination;  // end of the current path; Destination two plans ago
    bool _readyToTest = false;
    float _timer = 0;       // seconds until it replans
    float heading = 0;      // last direction along a row or column, in degrees
    float _stuckTimer = 0;  // how long it has been touching something
    bool _stuck = false;    // sidestepping ...
    Vector3 _newPos;        // ... to here
    float sidestepTime = 0;
};

// Picks the target to chase.
class FindTargetTask : public EnemyTask<ChasingEnemy> {
protected:
    void OnStart() override;
    TaskStatus OnTick() override { return target ? TaskStatus::Success : TaskStatus::Failure; }

private:
    Ref<SceneObject> target;
};

// Starts the chase, which then continues by itself until the target is caught.
class ChaseTask : public EnemyTask<ChasingEnemy> {
public:
    float DistanceFromTarget = 0.3f;  // at which the target counts as caught
    float RotationSpeed = 360;

protected:
    virtual bool HasCaught(const SceneObject& target) const;
    void OnStart() override;
    TaskStatus OnTick() override;
};

// Turns to the target once it is caught.
class FaceCaughtTask : public FaceTask<ChasingEnemy> {
protected:
    TaskStatus OnTick() override {
        return enemy->StartMoving ? TaskStatus::Failure : FaceTask::OnTick();
    }
};
