#include "game/bosses/jungle/PlantBoss.h"

class PlantBossRotateAction : public AimTask {};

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

DESCRIBE(PlantBossRotateAction, AimTask)
DESCRIBE(PlantBossAttackAction, TreeTask, AttackType)
