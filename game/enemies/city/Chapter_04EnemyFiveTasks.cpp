#include "game/enemies/city/Chapter_04EnemyFive.h"
#include "game/enemies/core/EnemyTask.h"

class Ch_04EnemyFiveAttackAction : public AttackTask<Chapter_04EnemyFive> {
    void OnStart() override {
        SceneObject* target = enemy->FindClosestPlayer();
        if (!target) return Refuse();
        enemy->SetTarget(target);
        AttackTask::OnStart();
    }
};

DESCRIBE(Ch_04EnemyFiveAttackAction, TreeTask)
