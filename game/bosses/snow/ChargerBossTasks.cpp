#include "engine/Random.h"
#include "game/bosses/snow/ChargerBoss.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/WalkTask.h"

class ChargerBossMoveAction : public TimedTask<ChargerBoss> {
public:
    float TimeDurationMin = 1, TimeDurationMax = 2;  // seconds

private:
    void OnStart() override {
        timeLeft = Chance().Range(TimeDurationMin, TimeDurationMax);
        enemy->StartStroll(Spot(Arena(1.5f, 1.5f, 1.5f, 2.5f)).Choose());
    }
    bool IsDone() override { return enemy->AtDestination; }
    void OnEnd() override {
        if (enemy) enemy->StopMove();
    }
};

// If all players are down, waits until one is back up.
class ChargerBossRotateAction : public FaceTask<ChargerBoss> {
    TaskStatus OnTick() override {
        if (!target) OnStart();
        return target ? FaceTask::OnTick() : TaskStatus::Running;
    }
};

class ChargerBossAimAction : public TimedTask<ChargerBoss> {
public:
    ChargerBossAttackTypes AttackType = ChargerBossAttackTypes::ChargeAttack;
    float AimTime = 0.5f;       // seconds
    float RotationSpeed = 300;  // degrees a second

private:
    void OnStart() override {
        timeLeft = AimTime;
        Choose(AttackType);
    }
    TaskStatus OnTick() override {
        enemy->Aim(RotationSpeed * TickInterval());
        return TimedTask::OnTick();
    }
};

class ChargerBossBouncyAimAction : public ChargerBossAimAction {
public:
    ChargerBossBouncyAimAction() { AttackType = ChargerBossAttackTypes::BouncyChargeAttack; }
};

class ChargerBossIndicatorLineAttack : public TimedTask<ChargerBoss> {
public:
    float Timer = 0.6f;  // seconds

private:
    void OnStart() override {
        timeLeft = Timer;
        enemy->WarnOfCharges();
    }
    bool MustResume() const override { return true; }
};

class ChargerBossIndicatorBounceAttack : public TimedTask<ChargerBoss> {
public:
    float Timer = 1;  // seconds

private:
    void OnStart() override {
        timeLeft = Timer;
        enemy->WarnOfBounces(Timer);
    }
    bool MustResume() const override { return true; }
};

class ChargerBossChargeAttack : public AttackTask<ChargerBoss> {
public:
    int NumberOfCharges = 3;

private:
    void OnStart() override {
        enemy->NumberOfChargesReset = NumberOfCharges;
        AttackTask::OnStart();
    }
};

class ChargerBossBouncyAttack : public AttackTask<ChargerBoss> {};

class ChargerBossJumpAttack : public AttackTask<ChargerBoss> {
public:
    ChargerBossAttackTypes AttackType = ChargerBossAttackTypes::JumpAttack;

private:
    void OnStart() override {
        Choose(AttackType);
        AttackTask::OnStart();
    }
};

class ChargerBossFollowAttack : public TimedTask<ChargerBoss> {
public:
    float FollowTimer = 1;  // seconds of rest

private:
    void OnStart() override { timeLeft = FollowTimer; }
};

DESCRIBE(ChargerBossMoveAction, TreeTask, TimeDurationMin, TimeDurationMax)
DESCRIBE(ChargerBossRotateAction, TurnTask)
DESCRIBE(ChargerBossAimAction, TreeTask, AttackType, AimTime, RotationSpeed)
DESCRIBE(ChargerBossBouncyAimAction, ChargerBossAimAction)
DESCRIBE(ChargerBossIndicatorLineAttack, TreeTask, Timer)
DESCRIBE(ChargerBossIndicatorBounceAttack, TreeTask, Timer)
DESCRIBE(ChargerBossChargeAttack, TreeTask, NumberOfCharges)
DESCRIBE(ChargerBossBouncyAttack, TreeTask)
DESCRIBE(ChargerBossJumpAttack, TreeTask, AttackType)
DESCRIBE(ChargerBossFollowAttack, TreeTask, FollowTimer)
