// Enemies that go for somebody along rows and columns, and turn at corners.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/WalkTask.h"

class ChasingEnemy : public MatrixMovingEnemies {
public:
    float FasterTime = 0.5f, SlowerTime = 1;  // until it looks for its way again, in seconds
    float TimeIfStuckSomewhere = 0.6f;        // the longest step aside

    virtual void SetTarget(SceneObject* target) { _target = target; }
    void SetRotationSpeed(float speed) { _rotationSpeed = speed; }  // degrees a second

    void Move() override;

protected:
    void OnFrame() override;
    void SetOut(SceneObject& target);  // already looks where it will go

    Ref<SceneObject> _target;

private:
    void Plan();
    bool WalkTowards(Vector3 goal);
    Vector3 MiddleOfTile() const;
    void Feel();

    float _rotationSpeed = 360;
    Vector3 _destination, _prevDestination;  // of the way now, and as last compared
    bool _readyToTest = false;
    float _timer = 0;       // until the next plan
    float heading = 0;      // the last one along a row or column, in degrees
    float _stuckTimer = 0;  // since it touches something
    bool _stuck = false;    // steps aside
    Vector3 _newPos;        // to there
    float timeAside = 0;
};

// Chooses whom it goes for.
class FindTargetTask : public EnemyTask<ChasingEnemy> {
protected:
    void OnStart() override;
    TaskStatus OnTick() override { return target ? TaskStatus::Success : TaskStatus::Failure; }

private:
    Ref<SceneObject> target;
};

// Sets it going; it goes on by itself until it has caught him.
class ChaseTask : public EnemyTask<ChasingEnemy> {
public:
    float DistanceFromTarget = 0.3f;  // at which it has
    float RotationSpeed = 360;

protected:
    virtual bool HasCaught(const SceneObject& target) const;
    void OnStart() override;
    TaskStatus OnTick() override;
};

// Turns to whom it has caught.
class FaceCaughtTask : public FaceTask<ChasingEnemy> {
protected:
    TaskStatus OnTick() override {
        return enemy->StartMoving ? TaskStatus::Failure : FaceTask::OnTick();
    }
};
