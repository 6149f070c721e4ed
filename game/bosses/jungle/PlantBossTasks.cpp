#include "game/bosses/jungle/PlantBoss.h"

class PlantBossRotateAction : public AimTask {};

class PlantBossAttackAction : public AttackTask<PlantBossEnemy> {
public:
    PlantBossAttackTypes AttackType = PlantBossAttackTypes::FiveBulletsAttack;

private:
    void OnStart() override {
        Choose(AttackType);
        AttackTask::OnStart();
    }
};

DESCRIBE(PlantBossRotateAction, AimTask)
DESCRIBE(PlantBossAttackAction, TreeTask, AttackType)
