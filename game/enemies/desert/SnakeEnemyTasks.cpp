#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/desert/SnakeEnemy.h"

class SnakeFindTargetAction : public FindTargetTask {};

// Stops only where the path to the target is clear, so that it can leap.
class SnakeMoveAction : public ChaseTask {
    bool HasCaught(const SceneObject& target) const override {
        return ChaseTask::HasCaught(target) && HasClearPath(*object, target.Position());
    }
};

class SnakeRotateAction : public FaceCaughtTask {};

class SnakeAttackAction : public AttackTask<SnakeEnemy> {
    void OnStart() override {
        enemy->Coil();
        AttackTask::OnStart();
    }
    bool IsDone() override { return enemy->HasLanded(); }
};

// Only turns to the closest player for a while after a leap: the player's chance to hit it.
class SnakeRotateAfterAttack : public TimedTask<SnakeEnemy> {
public:
    float Timer = 1;
    float RotateAfterAttackSpeed = 200;  // degrees a second

private:
    void OnStart() override { timeLeft = Timer; }
    TaskStatus OnTick() override {
        SceneObject* target = enemy->FindClosestPlayer();
        if (!target) return TaskStatus::Running;
        TurnTowards(*object, FlatDirection(object->Position(), target->Position()),
                    RotateAfterAttackSpeed * TickInterval());
        return TimedTask::OnTick();
    }
};

DESCRIBE(SnakeFindTargetAction, TreeTask)
DESCRIBE(SnakeMoveAction, ChaseTask)
DESCRIBE(SnakeRotateAction, TurnTask)
DESCRIBE(SnakeAttackAction, TreeTask)
DESCRIBE(SnakeRotateAfterAttack, TreeTask, Timer, RotateAfterAttackSpeed)
