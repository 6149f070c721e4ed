#include "game/enemies/core/WalkTask.h"
#include "game/enemies/desert/WormEnemy.h"

class WormEnemyRotateAction : public FaceTask<WormEnemy> {};

class WormEnemyAttackAction : public AttackTask<WormEnemy> {
public:
    float Timer = 6;  // longest volley, in seconds

private:
    void OnStart() override {
        AttackTask::OnStart();
        timeLeft = Timer;
    }
    // When its tree restarts, the worm may already be underground.
    bool IsDone() override { return enemy->IsHidden || AttackTask::IsDone(); }
};

class WormEnemyHideAction : public BuryTask {};
class WormEnemyMoveAction : public SurfaceTask {};

DESCRIBE(WormEnemyRotateAction, TurnTask)
DESCRIBE(WormEnemyAttackAction, TreeTask, Timer)
DESCRIBE(WormEnemyHideAction, BuryTask)
DESCRIBE(WormEnemyMoveAction, SurfaceTask)
