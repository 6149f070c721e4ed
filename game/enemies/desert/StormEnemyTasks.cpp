#include "engine/Random.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/desert/StormEnemySc.h"

class MummyPedestalFollwTargetAction : public EnemyTask<StormEnemySc> {
public:
    float MinTimer = 1.5f, MaxTimer = 3;  // seconds; the first time it ends at once
    float RotationSpeed = 200;

private:
    void OnStart() override {
        timeLeft = std::exchange(isFirst, false) ? 0 : Chance().Range(MinTimer, MaxTimer);
        target = enemy->FindClosestPlayer();
        if (target) enemy->Follow(*target, RotationSpeed);
    }
    TaskStatus OnTick() override {
        if (!target) return TaskStatus::Failure;
        timeLeft -= TickInterval();
        return timeLeft <= 0 ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnPause() override { enemy->StopRotatingTowardsTarget(); }
    void OnResume() override { enemy->StartRotateTowardsTarget(); }
    void OnEnd() override { enemy->StopRotatingTowardsTarget(); }

    Ref<SceneObject> target;
    float timeLeft = 0;
    bool isFirst = true;
};

class BombDropEnemyAttackAction : public EnemyTask<StormEnemySc> {
    void OnStart() override {
        enemy->FinishShooting = false;
        enemy->StartAttack();
    }
    TaskStatus OnTick() override {
        return enemy->FinishShooting ? TaskStatus::Success : TaskStatus::Running;
    }
    bool Holds() const override { return true; }  // until the whole row has struck
};

DESCRIBE(MummyPedestalFollwTargetAction, TreeTask, MinTimer, MaxTimer, RotationSpeed)
DESCRIBE(BombDropEnemyAttackAction, TreeTask)
