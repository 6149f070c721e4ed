#include "game/enemies/core/WalkTask.h"
#include "game/enemies/jungle/SniperEnemy.h"

class SniperMoveAction : public WalkTask {
public:
    float RotationSpeed = 240;  // also while it aims

private:
    void Go(Vector3 destination) override {
        enemy->SetRotationSpeed(RotationSpeed);
        enemy->SetDestination(destination);
        enemy->StartMove();
    }
    void Halt() override { enemy->StopMove(); }
    void OnEnd() override {
        enemy->SetDestination(object->Position());
        enemy->StopMove();
    }
    float Tolerance() const override { return 0.6f; }
};

class SniperAimAction : public EnemyTask<SniperEnemy> {
public:
    float TimeToAim = 1.2f;
    float TimeToHold = 0.4f;  // at its end

private:
    void OnStart() override {
        timeLeft = TimeToAim;
        target = enemy->FindClosestVisiblePlayer();
        enemy->SetTarget(target.Get());
        if (target) enemy->StartAiming();
    }
    TaskStatus OnTick() override {
        if (!target) return TaskStatus::Failure;
        timeLeft -= TickInterval();
        enemy->HoldsAim = timeLeft < TimeToHold;
        return timeLeft > 0 ? TaskStatus::Running : TaskStatus::Success;
    }
    void OnPause() override { enemy->StopAiming(); }
    void OnResume() override {
        enemy->StartAiming();
        timeLeft = std::max(timeLeft, TimeToHold);  // or a shot would follow out of nowhere
    }
    void OnEnd() override { enemy->StopAiming(); }

    Ref<SceneObject> target;
    float timeLeft = 0;
};

class SniperAttackAction : public StrikeTask {};

DESCRIBE(SniperMoveAction, WalkTask, RotationSpeed)
DESCRIBE(SniperAimAction, TreeTask, TimeToAim, TimeToHold)
DESCRIBE(SniperAttackAction, TreeTask)
