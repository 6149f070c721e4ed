#include "game/enemies/core/WalkTask.h"
#include "game/enemies/desert/MummyFlyEnemy.h"

// Lets what follows it happen once, at the beginning.
class MummyFlyFirstTimeAttack : public EnemyTask<MummyFlyEnemy> {
    TaskStatus OnTick() override {
        return std::exchange(isFirst, false) ? TaskStatus::Success : TaskStatus::Failure;
    }
    bool isFirst = true;
};

class MummyFlyMoveAction : public GlideTask {};

class MummyFlyRotateAction : public FaceTask<MummyFlyEnemy> {
    float Tolerance() const override { return 0.2f; }
};

class MummyFlyAttackAction : public EnemyTask<MummyFlyEnemy> {
    void OnStart() override { enemy->StartAttack(); }
    TaskStatus OnTick() override { return TaskStatus::Success; }
};

DESCRIBE(MummyFlyFirstTimeAttack, TreeTask)
DESCRIBE(MummyFlyMoveAction, GlideTask)
DESCRIBE(MummyFlyRotateAction, TurnTask)
DESCRIBE(MummyFlyAttackAction, TreeTask)
