#include "game/enemies/desert/MummyFlyEnemy.h"

// Succeeds only the first time, so that what follows it in the tree happens just once.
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
