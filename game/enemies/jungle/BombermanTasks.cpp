#include "game/enemies/core/WalkTask.h"
#include "game/enemies/jungle/Bomberman.h"

class BombermanMoveAction : public GlideTask {};

class BombermanRotateAction : public TurnTask {
public:
    float RotationSpeed = 200;

private:
    void OnStart() override {
        TurnTask::OnStart();
        if (target) static_cast<Bomberman&>(*enemy).SetTarget(target.Get());
    }
    float TurnSpeed() const override { return RotationSpeed; }
    float Tolerance() const override { return 0.2f; }
};

class BombermanAttackAction : public EnemyTask<Bomberman> {
    void OnStart() override { enemy->StartAttack(); }
    TaskStatus OnTick() override { return TaskStatus::Success; }
};

DESCRIBE(BombermanMoveAction, GlideTask)
DESCRIBE(BombermanRotateAction, TurnTask, RotationSpeed)
DESCRIBE(BombermanAttackAction, TreeTask)
