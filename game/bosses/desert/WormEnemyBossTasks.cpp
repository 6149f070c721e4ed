#include "game/bosses/core/BossTasks.h"
#include "game/bosses/desert/WormEnemyBoss.h"

class WormEnemyBossRotateAction : public FollowTask<WormEnemyBoss> {};

class WormEnemyBossAttackAction : public AttackTask<WormEnemyBoss> {
public:
    float Timer = 1.6f;  // seconds; longer than the clip takes to reach its shot

protected:
    void OnStart() override {
        timeLeft = Timer;
        AttackTask::OnStart();
    }

private:
    bool IsDone() override { return false; }
};

template <WormBossAttackTypes Kind>
class WormEnemyBossAttack : public WormEnemyBossAttackAction {
    void OnStart() override {
        enemy->AttackType = Kind;
        WormEnemyBossAttackAction::OnStart();
    }
};

class WormEnemyBossThreeBulletsAttackAction
    : public WormEnemyBossAttack<WormBossAttackTypes::ThreeBulletsAttack> {};
class WormEnemyBossFourBulletsAttackAction
    : public WormEnemyBossAttack<WormBossAttackTypes::FourBulletsAttack> {};
class WormEnemyBossRandomBulletsAttackAction
    : public WormEnemyBossAttack<WormBossAttackTypes::RandomBulletsAttack> {};
class WormEnemyBossParabolAttackAction
    : public WormEnemyBossAttack<WormBossAttackTypes::ParobalAttack> {};

// Fails until it has fired often enough. A restarted tree may find it already below the ground.
class WormEnemyBossHideAction : public BuryTask {
    void OnStart() override {
        const auto& boss = static_cast<const WormEnemyBoss&>(*enemy);
        bool isDue = boss.NumOfNoneHideActions == boss.RandomNumOfNoneHideActions;
        if (!isDue && !boss.IsDigging()) return Refuse();
        BuryTask::OnStart();
    }
};

class WormEnemyBossMoveAction : public SurfaceTask {};

// Succeeds only the first time, so that what follows it happens once per fight.
class To_XikFirstTimeAttack : public TreeTask {
    TaskStatus OnUpdate() override {
        return std::exchange(_once, true) ? TaskStatus::Failure : TaskStatus::Success;
    }
    bool _once = false;
};

DESCRIBE(FollowTask<WormEnemyBoss>, TreeTask, Timer, RotationSpeed)
DESCRIBE(WormEnemyBossRotateAction, FollowTask<WormEnemyBoss>)
DESCRIBE(WormEnemyBossAttackAction, TreeTask, Timer)
DESCRIBE(WormEnemyBossThreeBulletsAttackAction, WormEnemyBossAttackAction)
DESCRIBE(WormEnemyBossFourBulletsAttackAction, WormEnemyBossAttackAction)
DESCRIBE(WormEnemyBossRandomBulletsAttackAction, WormEnemyBossAttackAction)
DESCRIBE(WormEnemyBossParabolAttackAction, WormEnemyBossAttackAction)
DESCRIBE(WormEnemyBossHideAction, BuryTask)
DESCRIBE(WormEnemyBossMoveAction, SurfaceTask)
DESCRIBE(To_XikFirstTimeAttack, TreeTask)
