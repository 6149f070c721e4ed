#include "game/enemies/core/WalkTask.h"
#include "game/enemies/jungle/FireEnemy.h"

class FireEnemyMoveAction : public WalkTask {
public:
    float Distance = 0.3f;
    float RotationSpeed = 360;

private:
    void Go(Vector3 destination) override {
        enemy->SetRotationSpeed(RotationSpeed);
        enemy->SetDestination(destination);
    }
    void Halt() override { enemy->SetDestination(object->Position()); }
    float Tolerance() const override { return Distance; }
};

class FireEnemyRotateAction : public FaceTask<FireEnemy> {};

class FireEnemyAttackAction : public EnemyTask<FireEnemy> {
public:
    float TimeForAttack = 2;

private:
    void OnStart() override {
        timeLeft = TimeForAttack;
        enemy->StartAttack();
    }
    TaskStatus OnTick() override {
        timeLeft -= TickInterval();
        return timeLeft > 0 ? TaskStatus::Running : TaskStatus::Success;
    }
    void OnEnd() override { enemy->StopAttack(); }
    float timeLeft = 0;
};

DESCRIBE(FireEnemyMoveAction, WalkTask, Distance, RotationSpeed)
DESCRIBE(FireEnemyRotateAction, TurnTask)
DESCRIBE(FireEnemyAttackAction, TreeTask, TimeForAttack)
