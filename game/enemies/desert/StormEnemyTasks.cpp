#include "engine/Random.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/desert/StormEnemySc.h"

class MummyPedestalFollwTargetAction : public TimedTask<StormEnemySc> {
public:
    float MinTimer = 1.5f, MaxTimer = 3;  // seconds; the first time, it ends at once
    float RotationSpeed = 200;

private:
    void OnStart() override {
        timeLeft = std::exchange(isFirst, false) ? 0 : Chance().Range(MinTimer, MaxTimer);
        target = enemy->FindClosestPlayer();
        if (target) enemy->KeepFacing(*target, RotationSpeed);
    }
    TaskStatus OnTick() override { return target ? TimedTask::OnTick() : TaskStatus::Failure; }
    void OnPause() override { enemy->StopRotatingTowardsTarget(); }
    void OnResume() override { enemy->StartRotateTowardsTarget(); }
    void OnEnd() override { enemy->StopRotatingTowardsTarget(); }

    Ref<SceneObject> target;
    bool isFirst = true;
};

class BombDropEnemyAttackAction : public AttackTask<StormEnemySc> {
    void OnStart() override {
        enemy->FinishShooting = false;
        AttackTask::OnStart();
    }
    bool IsDone() override { return enemy->FinishShooting; }  // the whole series has struck
};

DESCRIBE(MummyPedestalFollwTargetAction, TreeTask, MinTimer, MaxTimer, RotationSpeed)
DESCRIBE(BombDropEnemyAttackAction, TreeTask)
