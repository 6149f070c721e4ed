#include "game/enemies/desert/MummyFlyEnemy.h"

// Lets what follows it happen once, at the beginning.
class MummyFlyFirstTimeAttack : public EnemyTask<MummyFlyEnemy> {
    TaskStatus OnTick() override {
        return std::exchange(isFirst, false) ? TaskStatus::Success : TaskStatus::Failure;
    }
    bool isFirst = true;
};

class MummyFlyMoveAction : public GlideTask {};

class MummyFlyRotateAction : public GlideTurnTask {};

class MummyFlyAttackAction : public AttackTask<MummyFlyEnemy> {};

DESCRIBE(MummyFlyFirstTimeAttack, TreeTask)
DESCRIBE(MummyFlyMoveAction, GlideTask)
DESCRIBE(MummyFlyRotateAction, TurnTask)
DESCRIBE(MummyFlyAttackAction, TreeTask)
