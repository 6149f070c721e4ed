// Behaviour tree tasks for the tutorial's partner, who alternates between them in a fight.
#include "game/combat/Player.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/WalkTask.h"
#include "game/onboarding/FakeCoop.h"

class FakeCoopMoveAction : public AgentTask {
    // Picks again if the destination is too close to the hero.
    void OnStart() override {
        constexpr int attempts = 8;
        constexpr float minDistance = 1.5f;
        const Player* hero = Player::Instance.Get();
        for (int attempt = 0; attempt < attempts; ++attempt) {
            AgentTask::OnStart();
            if (!hero || !IsAt(*hero->object, destination, minDistance)) return;
        }
    }
};

// The first attack ends at once, so that he moves in before he shoots.
class FakeCoopAttackAction : public TimedTask<FakeCoop> {
public:
    float TimeForShooting = 3;
    float RotationSpeed = 360;  // degrees per second

private:
    void OnStart() override {
        timeLeft = std::exchange(_resetTime, TimeForShooting);
        enemy->SetRotationSpeed(RotationSpeed);
        enemy->FindClossestEnemy();
        enemy->StartAttack();
    }
    bool IsDone() override { return !enemy->HasTarget(); }
    void OnEnd() override {
        enemy->StopAttack();
        enemy->ResetFireSpeed();
    }

    float _resetTime = 0;
};

DESCRIBE(FakeCoopMoveAction, AgentTask)
DESCRIBE(FakeCoopAttackAction, TreeTask, TimeForShooting, RotationSpeed)
