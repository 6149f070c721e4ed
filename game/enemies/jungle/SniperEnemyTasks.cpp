#include "game/enemies/core/WalkTask.h"
#include "game/enemies/jungle/SniperEnemy.h"

class SniperMoveAction : public AgentTask {};

class SniperAimAction : public TimedTask<SniperEnemy> {
public:
    float TimeToAim = 1.2f;
    float TimeToHold = 0.4f;  // without turning, at the end

private:
    void OnStart() override {
        timeLeft = TimeToAim;
        target = enemy->FindClosestVisiblePlayer();
        enemy->SetTarget(target.Get());
        if (target) enemy->StartAiming();
    }
    TaskStatus OnTick() override {
        if (!target) return TaskStatus::Failure;
        TaskStatus status = TimedTask::OnTick();
        enemy->HoldsAim = timeLeft < TimeToHold;
        return status;
    }
    void OnPause() override { enemy->StopAiming(); }
    void OnResume() override {
        enemy->StartAiming();
        timeLeft = std::max(timeLeft, TimeToHold);  // otherwise the shot would come without warning
    }
    void OnEnd() override { enemy->StopAiming(); }

    Ref<SceneObject> target;
};

class SniperAttackAction : public AttackTask<SniperEnemy> {};

DESCRIBE(SniperMoveAction, AgentTask)
DESCRIBE(SniperAimAction, TreeTask, TimeToAim, TimeToHold)
DESCRIBE(SniperAttackAction, TreeTask)
