#include "game/enemies/core/WalkTask.h"
#include "game/enemies/jungle/Bomberman.h"

class BombermanMoveAction : public GlideTask {};

class BombermanRotateAction : public FaceTask<Bomberman> {
    float Tolerance() const override { return 0.2f; }
};

class BombermanAttackAction : public EnemyTask<Bomberman> {
    void OnStart() override { enemy->StartAttack(); }
    TaskStatus OnTick() override { return TaskStatus::Success; }
};

DESCRIBE(BombermanMoveAction, GlideTask)
DESCRIBE(BombermanRotateAction, TurnTask)
DESCRIBE(BombermanAttackAction, TreeTask)
