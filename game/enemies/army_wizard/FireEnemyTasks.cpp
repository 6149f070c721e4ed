#include "game/enemies/army_wizard/FireEnemy.h"
#include "game/enemies/core/EnemyTask.h"

class FireEnemyMoveAction : public EnemyTask<FireEnemy> {
public:
    EnemyMovementDirection MovementDirection = EnemyMovementDirection::AllDirections;
    int TilesToMoveMin = 2, TilesToMoveMax = 5;
    float Distance = 0.3f;
    float RotationSpeed = 360;
    float TimeIfStuck = 4;

private:
    void OnAwake() override {
        EnemyTask::OnAwake();
        enemy->SetMovementDirection(MovementDirection);
    }
    void OnStart() override {
        timeLeft = TimeIfStuck;
        _destination =
            enemy->CalculateDestination(TilesToMoveMin, TilesToMoveMax, OverObstacleMove::No);
        enemy->SetRotationSpeed(RotationSpeed);
        enemy->SetDestination(_destination);
    }
    TaskStatus OnUpdate() override {
        if (IsStagePaused()) {
            if (HasJustPaused()) enemy->SetDestination(object->Position());
            return TaskStatus::Running;
        }
        if (HasJustResumed()) enemy->SetDestination(_destination);
        timeLeft -= TickInterval();
        bool isThere = ::Distance(object->Position(), _destination) < Distance;
        return isThere || timeLeft <= 0 ? TaskStatus::Success : TaskStatus::Running;
    }
    Vector3 _destination;
    float timeLeft = 0;
};

class FireEnemyRotateAction : public EnemyTask<FireEnemy> {
public:
    float RotationSpeed = 360;

private:
    void OnStart() override {
        enemy->SetRotationSpeed(RotationSpeed);
        _target = enemy->FindClosestPlayer();
        if (!_target) return;
        enemy->SetTarget(*_target);
        enemy->StartMove();
    }
    TaskStatus OnUpdate() override {
        if (!_target) return TaskStatus::Failure;
        if (IsStagePaused()) {
            if (HasJustPaused()) enemy->StopMove();
            return TaskStatus::Running;
        }
        if (HasJustResumed()) enemy->StartMove();
        return Angle(object->Forward(), enemy->GetDirectionToTarget()) < 0.1f ? TaskStatus::Success
                                                                              : TaskStatus::Running;
    }
    void OnEnd() override { enemy->StopMove(); }
    Ref<SceneObject> _target;
};

class FireEnemyAttackAction : public EnemyTask<FireEnemy> {
public:
    float TimeForAttack = 2;

private:
    void OnStart() override {
        timeLeft = TimeForAttack;
        enemy->StartAttack();
    }
    TaskStatus OnUpdate() override {
        if (IsStagePaused() || (timeLeft -= TickInterval()) > 0) return TaskStatus::Running;
        return TaskStatus::Success;
    }
    void OnEnd() override { enemy->StopAttack(); }
    float timeLeft = 0;
};

DESCRIBE(FireEnemyMoveAction, TreeTask, MovementDirection, TilesToMoveMin, TilesToMoveMax, Distance,
         RotationSpeed, TimeIfStuck)
DESCRIBE(FireEnemyRotateAction, TreeTask, RotationSpeed)
DESCRIBE(FireEnemyAttackAction, TreeTask, TimeForAttack)
