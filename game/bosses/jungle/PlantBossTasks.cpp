#include "game/bosses/jungle/PlantBoss.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/core/Steering.h"

class PlantBossRotateAction : public EnemyTask<PlantBossEnemy> {
public:
    float RotationSpeed = 120;  // degrees a second

private:
    void OnStart() override {
        target = enemy->FindClosestPlayer();
        if (!target) return;
        enemy->SetRotationSpeed(RotationSpeed);
        enemy->SetTarget(target.Get());
        enemy->StartMove();
    }
    TaskStatus OnTick() override {
        if (!target) return TaskStatus::Failure;
        return Faces(*enemy->BodyToRotate, enemy->GetTargetDirection()) ? TaskStatus::Success
                                                                        : TaskStatus::Running;
    }
    void OnPause() override { enemy->StopMove(); }
    void OnResume() override { enemy->StartMove(); }
    void OnEnd() override { enemy->StopMove(); }

    Ref<SceneObject> target;
};

class PlantBossAttackAction : public AttackTask<PlantBossEnemy> {
public:
    PlantBossAttackTypes AttackType = PlantBossAttackTypes::FiveBulletsAttack;

private:
    void OnStart() override {
        enemy->AttackType = AttackType;
        AttackTask::OnStart();
    }
    void OnEnd() override {
        enemy->StopAttack();
        enemy->OpenFlowers();
    }
};

DESCRIBE(PlantBossRotateAction, TreeTask, RotationSpeed)
DESCRIBE(PlantBossAttackAction, TreeTask, AttackType)
