#include "game/bosses/snow/RockTrollBossEnemy.h"

class RockTrollBossRotateAction : public AimTask {};

class RockTrollSpiralAttackAction : public AttackTask<RockTrollBossEnemy> {
    void OnStart() override {
        enemy->AttackType = RockTrollBossAttackTypes::SpiralAttack;
        AttackTask::OnStart();
    }
};

// Never runs twice in a row.
template <RockTrollBossAttackTypes Kind>
class RockTrollOtherAttack : public AttackTask<RockTrollBossEnemy> {
    void OnStart() override {
        if (!Choose(Kind)) return Refuse();
        AttackTask::OnStart();
    }
};

class RockTrollRapidAttackAction
    : public RockTrollOtherAttack<RockTrollBossAttackTypes::RapidAttack> {};
class RockTrollRocketAttackAction
    : public RockTrollOtherAttack<RockTrollBossAttackTypes::RocketAttack> {};

DESCRIBE(RockTrollBossRotateAction, AimTask)
DESCRIBE(RockTrollSpiralAttackAction, TreeTask)
DESCRIBE(RockTrollRapidAttackAction, TreeTask)
DESCRIBE(RockTrollRocketAttackAction, TreeTask)
