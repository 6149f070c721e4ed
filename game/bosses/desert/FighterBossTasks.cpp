#include "game/bosses/core/BossTasks.h"
#include "game/bosses/desert/FighterBoss.h"

class FighterBossLookAtTarget : public FollowTask<FighterBoss> {};

// Turns until it faces a player. While all players are down, it waits for a revival.
class FighterBossRotateTowardsTarget : public EnemyTask<FighterBoss> {
public:
    float RotationSpeed = 240;  // degrees a second

private:
    TaskStatus OnTick() override {
        SceneObject* target = enemy->FindClosestPlayer();
        if (target) enemy->KeepFacing(*target, RotationSpeed);
        return target && enemy->FacesTarget() ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnEnd() override {
        if (enemy) enemy->StopRotatingTowardsTarget();
    }
};

class FighterBossReturnStartRotateAction : public TimedTask<FighterBoss> {
public:
    float ResetTimer = 1;       // seconds
    float RotationSpeed = 400;  // degrees a second

private:
    void OnStart() override {
        timeLeft = ResetTimer;
        enemy->SetRotationSpeed(RotationSpeed);
        enemy->StartRotate();
    }
    void OnEnd() override {
        if (enemy) enemy->StopRotate();
    }
};

template <FighterBossAttackTypes Kind>
class FighterBossAttack : public AttackTask<FighterBoss> {
protected:
    void OnStart() override {
        enemy->AttackType = Kind;
        timeLeft = 7;  // at most
        AttackTask::OnStart();
    }
};

class FighterBossRotatingAttack : public FighterBossAttack<FighterBossAttackTypes::RotatingAttack> {
public:
    int MaxAttackCounter = 2;   // spins before it has to strike
    float RotationSpeed = 160;  // degrees a second

private:
    void OnStart() override {
        if (enemy->RegularAttackCounter >= MaxAttackCounter) return Refuse();
        ++enemy->RegularAttackCounter;
        enemy->BombingAttackCounter = 0;
        enemy->SetRotationSpeed(RotationSpeed);
        FighterBossAttack::OnStart();
    }
};

class FighterBossBombingAttackAction
    : public FighterBossAttack<FighterBossAttackTypes::BombingAttack> {
public:
    int MaxAttackCounter = 2;  // series of strikes before it has to spin

private:
    void OnStart() override {
        if (enemy->BombingAttackCounter >= MaxAttackCounter) return Refuse();
        ++enemy->BombingAttackCounter;
        enemy->RegularAttackCounter = 0;
        enemy->FinishShooting = false;
        FighterBossAttack::OnStart();
    }
    bool IsDone() override { return enemy->FinishShooting; }  // the series is over
};

class FighterBossWallSprayedAttack
    : public FighterBossAttack<FighterBossAttackTypes::WallSprayedAttack> {};

DESCRIBE(FollowTask<FighterBoss>, TreeTask, Timer, RotationSpeed)
DESCRIBE(FighterBossLookAtTarget, FollowTask<FighterBoss>)
DESCRIBE(FighterBossRotateTowardsTarget, TreeTask, RotationSpeed)
DESCRIBE(FighterBossReturnStartRotateAction, TreeTask, ResetTimer, RotationSpeed)
DESCRIBE(FighterBossRotatingAttack, TreeTask, MaxAttackCounter, RotationSpeed)
DESCRIBE(FighterBossBombingAttackAction, TreeTask, MaxAttackCounter)
DESCRIBE(FighterBossWallSprayedAttack, TreeTask)
