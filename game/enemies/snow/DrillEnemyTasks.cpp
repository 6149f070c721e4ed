#include "game/enemies/snow/DiggingTasks.h"
#include "game/enemies/snow/DrillEnemy.h"

class DrillEnemySetTargetFirstTimeAction : public EnemyTask<DrillEnemy> {
    void OnStart() override {
        target = enemy->FindClosestPlayer();
        if (target) enemy->SetTarget(target.Get());
    }
    TaskStatus OnTick() override { return target ? TaskStatus::Success : TaskStatus::Failure; }

    Ref<SceneObject> target;
};

class DrillEnemyIfSpawnAction : public EnemyTask<DrillEnemy> {
    TaskStatus OnTick() override {
        if (!std::exchange(enemy->IsSpawned, false)) return TaskStatus::Failure;
        enemy->FirstTimeAttackIfSpawned = true;
        return TaskStatus::Success;
    }
};

class DrillEnemyAttackAction : public AttackTask<DrillEnemy> {
    // When its tree restarts, the drill may already be underground.
    bool IsDone() override { return enemy->IsDigging() || AttackTask::IsDone(); }
};

class DrillEnemyStartDrilling : public DigTask<DrillEnemy> {};

class DrillEnemyHideAction : public HideTask {};

class DrillEnemyMoveAction : public EnemyTask<DrillEnemy> {
    void OnStart() override {
        enemy->AtPosition = false;
        enemy->StartMove();
        target = enemy->FindClosestPlayer();
        if (target) enemy->SetTarget(target.Get());
    }
    TaskStatus OnTick() override {
        if (!enemy->AtPosition) return TaskStatus::Running;  // surfaces even if no player is alive
        return target ? TaskStatus::Success : TaskStatus::Failure;
    }
    bool MustResume() const override { return true; }

    Ref<SceneObject> target;
};

DESCRIBE(DrillEnemySetTargetFirstTimeAction, TreeTask)
DESCRIBE(DrillEnemyIfSpawnAction, TreeTask)
DESCRIBE(DrillEnemyAttackAction, TreeTask)
DESCRIBE(DrillEnemyStartDrilling, TreeTask)
DESCRIBE(HideTask, TreeTask, TimerMin, TimerMax)
DESCRIBE(DrillEnemyHideAction, HideTask)
DESCRIBE(DrillEnemyMoveAction, TreeTask)
