#include "engine/Random.h"
#include "game/bosses/desert/CactusBoss.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/WalkTask.h"

class CactusBossMoveAction : public TimedTask<CactusBoss> {
public:
    float TimerMin = 1, TimerMax = 2;  // seconds

private:
    void OnStart() override {
        timeLeft = Chance().Range(TimerMin, TimerMax);
        enemy->GoTo(Spot(Arena(3, 3, 4, 4)).Choose());
    }
    // An attack started by a master who has since left may still be running.
    TaskStatus OnTick() override {
        return enemy->IsBusy() ? TaskStatus::Running : TimedTask::OnTick();
    }
    bool IsDone() override { return enemy->HasArrived(); }
    void OnEnd() override {
        if (enemy) enemy->StopMove();
    }
};

class CactusBossRotateAction : public FaceTask<CactusBoss> {};

// Aims his staff at a player for a while. Fails if there is none.
class CactusBossWindUp : public TimedTask<CactusBoss> {
public:
    float Timer = 0.6f;         // seconds
    float RotationSpeed = 360;  // degrees a second

private:
    virtual void Begin() = 0;

    void OnStart() override {
        timeLeft = Timer;
        enemy->SetTarget(enemy->FindClosestPlayer());
        if (!enemy->Aim(0)) return Refuse();
        Begin();
    }
    TaskStatus OnTick() override {
        enemy->Aim(RotationSpeed * TickInterval());
        return TimedTask::OnTick();
    }
    bool MustResume() const override { return true; }
};

class ZoVazaRotateForLine : public CactusBossWindUp {
    void Begin() override { enemy->StartRotateForLineAttack(); }
};

class ZoVazaChargingAction : public CactusBossWindUp {
public:
    ZoVazaChargingAction() { Timer = 1.5f; }

private:
    void Begin() override { enemy->StartCharging(); }
};

template <CactusBossAttackTypes Kind>
class CactusBossAttack : public AttackTask<CactusBoss> {
protected:
    void OnStart() override {
        enemy->AttackType = Kind;
        AttackTask::OnStart();
    }
};

class CactusBossLineAttackAction : public CactusBossAttack<CactusBossAttackTypes::LineAttack> {};
class CactusBossJumpAttackAction : public CactusBossAttack<CactusBossAttackTypes::JumpAttack> {};

class CactusBossShootAttackAction : public CactusBossAttack<CactusBossAttackTypes::ShootAttack> {
public:
    float TimerMin = 2, TimerMax = 3;  // seconds

private:
    void OnStart() override {
        timeLeft = Chance().Range(TimerMin, TimerMax);
        CactusBossAttack::OnStart();
    }
};

DESCRIBE(CactusBossMoveAction, TreeTask, TimerMin, TimerMax)
DESCRIBE(CactusBossRotateAction, TurnTask)
DESCRIBE(CactusBossWindUp, TreeTask, Timer, RotationSpeed)
DESCRIBE(ZoVazaRotateForLine, CactusBossWindUp)
DESCRIBE(ZoVazaChargingAction, CactusBossWindUp)
DESCRIBE(CactusBossLineAttackAction, TreeTask)
DESCRIBE(CactusBossJumpAttackAction, TreeTask)
DESCRIBE(CactusBossShootAttackAction, TreeTask, TimerMin, TimerMax)
