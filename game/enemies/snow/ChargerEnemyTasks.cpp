#include "game/combat/Steering.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/snow/ChargerEnemy.h"

// Rolls until a player is right ahead.
class ChargergEnemyMoveAction : public EnemyTask<ChargerEnemy> {
    void OnStart() override {
        enemy->ActionFinished = false;
        isRolling = false;
    }
    TaskStatus OnTick() override {
        if (!isRolling) StartRolling();
        return enemy->ActionFinished ? TaskStatus::Success : TaskStatus::Running;
    }
    bool MustResume() const override { return true; }

    void StartRolling() {
        SceneObject* target = enemy->FindClosestVisiblePlayer();
        if (!target) return;
        enemy->SetTarget(target);
        enemy->StartMove();
        isRolling = true;
    }

    bool isRolling = false;
};

class ChargerEnemyAimAction : public TimedTask<ChargerEnemy> {
public:
    float Timer = 0.6f;

private:
    void OnStart() override {
        timeLeft = Timer;
        enemy->StartAiming();
    }
    TaskStatus OnTick() override {
        enemy->Aim();
        return TimedTask::OnTick();
    }
    void OnEnd() override {
        if (enemy) enemy->StopAiming();
    }
    bool MustResume() const override { return true; }
};

class ChargerEnemyAttackAction : public AttackTask<ChargerEnemy> {
    void OnStart() override {
        enemy->ActionFinished = false;
        AttackTask::OnStart();
    }
    bool IsDone() override { return enemy->ActionFinished; }
};

// Stays where the charge ended until the target is far enough away for another one.
class ChargerenemyCheckDistanceAfterAttackAction : public EnemyTask<ChargerEnemy> {
public:
    float Distance = 3;

private:
    TaskStatus OnTick() override {
        if (SceneObject* target = enemy->GetTarget())
            return IsAt(*object, target->Position(), Distance) ? TaskStatus::Running
                                                               : TaskStatus::Success;
        enemy->SetTarget(enemy->FindClosestPlayer());
        return enemy->GetTarget() ? TaskStatus::Running : TaskStatus::Failure;
    }
};

DESCRIBE(ChargergEnemyMoveAction, TreeTask)
DESCRIBE(ChargerEnemyAimAction, TreeTask, Timer)
DESCRIBE(ChargerEnemyAttackAction, TreeTask)
DESCRIBE(ChargerenemyCheckDistanceAfterAttackAction, TreeTask, Distance)
