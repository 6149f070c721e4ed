#include "game/enemies/core/EnemyParameters.h"
#include "game/enemies/core/Steering.h"
#include "game/enemies/core/WalkTask.h"
#include "game/enemies/core/Walls.h"
#include "game/enemies/desert/SnakeEnemy.h"

class SnakeFindTargetAction : public EnemyTask<SnakeEnemy> {
    void OnStart() override {
        enemy->Attacking = false;
        target = enemy->FindClosestVisiblePlayer();
        enemy->SetTarget(target.Get());
    }
    TaskStatus OnTick() override { return target ? TaskStatus::Success : TaskStatus::Failure; }

    Ref<SceneObject> target;
};

// Sets it going; it goes on by itself until somebody is near and the way to him is free.
class SnakeMoveAction : public EnemyTask<SnakeEnemy> {
public:
    float DistanceFromTarget = 4;
    float RotationSpeed = 400;

private:
    void OnStart() override {
        enemy->SetRotationSpeed(RotationSpeed);
        enemy->StartMove();
    }
    TaskStatus OnTick() override {
        SceneObject* target = enemy->GetClossestPlayer();
        if (!target) return TaskStatus::Failure;
        if (IsAt(*object, target->Position(), DistanceFromTarget) &&
            HasFreeWay(*object, target->Position())) {
            enemy->StopMove();
            enemy->Attacking = true;
        }
        return TaskStatus::Success;
    }
};

class SnakeRotateAction : public FaceTask<SnakeEnemy> {
    TaskStatus OnTick() override {
        bool isNear = static_cast<SnakeEnemy&>(*enemy).Attacking;
        return isNear ? TurnTask::OnTick() : TaskStatus::Failure;
    }
};

class SnakeAttackAction : public EnemyTask<SnakeEnemy> {
    void OnStart() override {
        enemy->Coil();
        enemy->StartAttack();
    }
    TaskStatus OnTick() override {
        return enemy->HasLanded() ? TaskStatus::Success : TaskStatus::Running;
    }
    bool Holds() const override { return true; }
    void OnPause() override { enemy->StopAttack(); }
    void OnResume() override { enemy->StartAttack(); }
    void OnEnd() override { enemy->StopAttack(); }
};

// Looks after whom it has missed: the moment to hit it.
class SnakeRotateAfterAttack : public EnemyTask<SnakeEnemy> {
public:
    float Timer = 1;
    float RotateAfterAttackSpeed = 200;  // degrees a second

private:
    void OnStart() override { timeLeft = Timer; }
    TaskStatus OnTick() override {
        SceneObject* target = enemy->FindClosestPlayer();
        if (!target) return TaskStatus::Running;
        if (enemy->Stats()->State != CharacterState::Stun)
            TurnTowards(*object, FlatDirection(object->Position(), target->Position()),
                        RotateAfterAttackSpeed * TickInterval());
        timeLeft -= TickInterval();
        return timeLeft <= 0 ? TaskStatus::Success : TaskStatus::Running;
    }

    float timeLeft = 0;
};

DESCRIBE(SnakeFindTargetAction, TreeTask)
DESCRIBE(SnakeMoveAction, TreeTask, DistanceFromTarget, RotationSpeed)
DESCRIBE(SnakeRotateAction, TurnTask)
DESCRIBE(SnakeAttackAction, TreeTask)
DESCRIBE(SnakeRotateAfterAttack, TreeTask, Timer, RotateAfterAttackSpeed)
