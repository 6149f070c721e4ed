#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/snow/TntEnemy.h"

class TntEnemyMOveAction : public EnemyTask<TntEnemy> {
    void OnStart() override {
        enemy->SetTarget(enemy->FindClosestVisiblePlayer());
        enemy->StartMove();
    }
    TaskStatus OnTick() override {
        if (!enemy->GetTarget()) enemy->SetTarget(enemy->FindClosestPlayer());
        return enemy->GetTarget() ? TaskStatus::Running : TaskStatus::Failure;
    }
    void OnEnd() override {
        if (enemy) enemy->StopMove();
    }
};

DESCRIBE(TntEnemyMOveAction, TreeTask)
