#include "game/enemies/core/Steering.h"
#include "game/enemies/core/WalkTask.h"
#include "game/enemies/jungle/FireEnemy.h"

class FireEnemyMoveAction : public WalkTask {
public:
    float Distance = 0.3f;
    float RotationSpeed = 360;

private:
    void Go(Vector3 destination) override {
        static_cast<FireEnemy&>(*enemy).SetRotationSpeed(RotationSpeed);
        enemy->SetDestination(destination);
    }
    void Halt() override { enemy->SetDestination(object->Position()); }
    float Tolerance() const override { return Distance; }
};

class FireEnemyRotateAction : public EnemyTask<FireEnemy> {
public:
    float RotationSpeed = 360;

private:
    void OnStart() override {
        enemy->SetRotationSpeed(RotationSpeed);
        _target = enemy->FindClosestPlayer();
        if (!_target) return;
        enemy->SetTarget(*_target);
        enemy->StartMove();
    }
    TaskStatus OnTick() override {
        if (!_target) return TaskStatus::Failure;
        return Faces(*object, enemy->GetDirectionToTarget()) ? TaskStatus::Success
                                                             : TaskStatus::Running;
    }
    void OnPause() override { enemy->StopMove(); }
    void OnResume() override { enemy->StartMove(); }
    void OnEnd() override { enemy->StopMove(); }
    Ref<SceneObject> _target;
};

class FireEnemyAttackAction : public EnemyTask<FireEnemy> {
public:
    float TimeForAttack = 2;

private:
    void OnStart() override {
        timeLeft = TimeForAttack;
        enemy->StartAttack();
    }
    TaskStatus OnTick() override {
        timeLeft -= TickInterval();
        return timeLeft > 0 ? TaskStatus::Running : TaskStatus::Success;
    }
    void OnEnd() override { enemy->StopAttack(); }
    float timeLeft = 0;
};

DESCRIBE(FireEnemyMoveAction, WalkTask, Distance, RotationSpeed)
DESCRIBE(FireEnemyRotateAction, TreeTask, RotationSpeed)
DESCRIBE(FireEnemyAttackAction, TreeTask, TimeForAttack)
