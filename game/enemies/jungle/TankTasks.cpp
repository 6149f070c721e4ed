#include "game/combat/Steering.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/jungle/Tank.h"

// Picks a tile to drive to, and a target.
class TankRotateAction : public EnemyTask<Tank> {
public:
    EnemyMovementDirection MovementDirection = EnemyMovementDirection::NormalMove;
    int TilesToMoveMin = 2, TilesToMoveMax = 5;
    float RotationSpeed = 240;

private:
    void OnAwake() override {
        EnemyTask::OnAwake();
        enemy->SetMovementDirection(MovementDirection);
        enemy->RotationSpeed = RotationSpeed;
    }
    void OnStart() override {
        enemy->Target = enemy->FindClosestPlayer();
        enemy->SetDestination(
            enemy->CalculateDestination(TilesToMoveMin, TilesToMoveMax, OverObstacleMove::Yes));
    }
    TaskStatus OnTick() override {
        return enemy->Target ? TaskStatus::Success : TaskStatus::Failure;
    }
};

class TankMoveAction : public EnemyTask<Tank> {
    void OnStart() override { enemy->StartMove(); }
    TaskStatus OnTick() override {
        return IsAt(*object, enemy->Destination, 0.6f) ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnEnd() override { enemy->StopMove(); }
};

class TankAtackAction : public AttackTask<Tank> {
public:
    float TimeBeforeAttack = 0.4f;

private:
    void OnStart() override {
        timeToAim = TimeBeforeAttack;
        if (!enemy->Target) enemy->Target = enemy->FindClosestPlayer();
        enemy->PrepareVolley();
    }
    TaskStatus OnTick() override {
        if (!enemy->Target) return TaskStatus::Failure;
        timeToAim -= TickInterval();
        if (timeToAim <= 0) enemy->StartAttack();
        return AttackTask::OnTick();
    }

    float timeToAim = 0;
};

DESCRIBE(TankRotateAction, TreeTask, MovementDirection, TilesToMoveMin, TilesToMoveMax,
         RotationSpeed)
DESCRIBE(TankMoveAction, TreeTask)
DESCRIBE(TankAtackAction, TreeTask, TimeBeforeAttack)
