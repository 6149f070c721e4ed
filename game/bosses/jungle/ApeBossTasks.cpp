#include "engine/Random.h"
#include "game/bosses/jungle/ApeBoss.h"
#include "game/enemies/core/Arena.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/core/Steering.h"
#include "game/stage/CinematicScene.h"

// ---- Turning and walking ----

class ApeBossRotateAction : public EnemyTask<ApeBoss> {
public:
    float RotationSpeed = 300;  // degrees a second
    float TimeForRotating = 1;  // seconds at most

protected:
    virtual void Aim(SceneObject* target) { enemy->SetTarget(target); }

private:
    void OnStart() override {
        timeLeft = TimeForRotating;
        enemy->AttackFinished = false;
        enemy->SetRotationSpeed(RotationSpeed);
        SceneObject* target = enemy->FindClosestPlayer();
        hasTarget = target;
        if (!target) return;
        Aim(target);
        enemy->StartRotate();
        enemy->DistanceFromTarget = Distance(object->Position(), target->Position());
    }
    TaskStatus OnTick() override {
        if (!hasTarget) return TaskStatus::Failure;
        timeLeft -= TickInterval();
        bool isOver = timeLeft <= 0 || Faces(*object, enemy->GetTargetDirection());
        return isOver ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnEnd() override { enemy->StopRotate(); }
    void OnPause() override { enemy->StopRotate(); }
    void OnResume() override {
        if (hasTarget) enemy->StartRotate();
    }

    float timeLeft = 0;
    bool hasTarget = false;
};

class ApeBossRotateAfterRocketAttackAction : public ApeBossRotateAction {
    void Aim(SceneObject* target) override { enemy->SetTargetAfterRocketAttack(target); }
};

class ApeBossCheckDistanceAction : public EnemyTask<ApeBoss> {
public:
    float Distance = 6;  // or nearer

private:
    TaskStatus OnTick() override {
        return enemy->DistanceFromTarget <= Distance ? TaskStatus::Success : TaskStatus::Failure;
    }
};

class ApeBossMoveAction : public EnemyTask<ApeBoss> {
public:
    float RotationSpeed = 300;  // degrees a second
    float TimeForMoving = 2;    // seconds at most

private:
    void OnStart() override {
        timeLeft = TimeForMoving;
        Area arena = Arena(1);
        float x = Chance().Range(arena.from.x, arena.to.x);
        destination = {x, 0, Chance().Range(arena.from.z, arena.to.z)};
        enemy->SetRotationSpeed(RotationSpeed);
        enemy->SetDestinationAndLookDirection(destination);
    }
    TaskStatus OnTick() override {
        if (CinematicScene::Instance) return TaskStatus::Running;
        enemy->StartMove();
        timeLeft -= TickInterval();
        bool isOver = timeLeft <= 0 || IsAt(*object, destination);
        return isOver ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnEnd() override { enemy->StopMove(); }
    void OnPause() override { enemy->StopMove(); }

    Vector3 destination;
    float timeLeft = 0;
};

// ---- Attacks ----

// Three of the four are refused when they were the last one too.
static bool Choose(ApeBoss& vizu, ApeBossAttackTypes attack) {
    return std::exchange(vizu.AttackType, attack) != attack;
}

// Runs until he has finished it.
class ApeBossAttack : public EnemyTask<ApeBoss> {
protected:
    void OnStart() override { enemy->StartAttack(); }
    TaskStatus OnTick() override {
        return enemy->AttackFinished ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnEnd() override { enemy->StopAttack(); }
    void OnPause() override { enemy->StopAttack(); }
    void OnResume() override { enemy->StartAttack(); }
};

class ApeBossRocketAttackAction : public ApeBossAttack {
public:
    ApeBossAttackTypes AttackType = ApeBossAttackTypes::RocketAttack;

private:
    void OnStart() override {
        isRefused = !Choose(*enemy, AttackType);
        if (isRefused) return;
        ApeBossAttack::OnStart();
        enemy->TellRocketAttack();
    }
    TaskStatus OnTick() override {
        return isRefused ? TaskStatus::Failure : ApeBossAttack::OnTick();
    }
    bool isRefused = false;
};

class ApeBossLaserChargerAction : public EnemyTask<ApeBoss> {
public:
    float TimeForCharging = 1.3f;  // seconds
    float RotationSpeed = 3;       // part of the way to the target, a second

private:
    void OnStart() override {
        timeLeft = TimeForCharging;
        enemy->SetLaserRotationSpeed(RotationSpeed);
        enemy->StartLaserCharger();
    }
    TaskStatus OnTick() override {
        timeLeft -= TickInterval();
        return timeLeft <= 0 ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnEnd() override { enemy->StopLaserCharger(); }
    void OnPause() override { enemy->StopLaserCharger(); }
    void OnResume() override { enemy->StartLaserCharger(); }

    float timeLeft = 0;
};

class ApeBossLaserAttackAction : public ApeBossAttack {
public:
    ApeBossAttackTypes AttackType = ApeBossAttackTypes::LaserAttack;
    float TimeForAttack = 2;  // seconds

private:
    void OnStart() override {
        timeLeft = TimeForAttack;
        enemy->AttackType = AttackType;
        enemy->StartLaserAttack();
        ApeBossAttack::OnStart();
    }
    TaskStatus OnTick() override {
        timeLeft -= TickInterval();
        return timeLeft <= 0 ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnEnd() override {
        enemy->StopLaserAttack();
        ApeBossAttack::OnEnd();
    }

    float timeLeft = 0;
};

// Marks where he will come down. Fails when the target is too near for a leap.
class ApeBossAttackIndicatorForJump : public EnemyTask<ApeBoss> {
public:
    float DistancefromTarget = 3;
    ApeBossAttackTypes AttackType = ApeBossAttackTypes::ShockWaveAttack;

private:
    TaskStatus OnTick() override {
        if (enemy->DistanceFromTarget <= DistancefromTarget || !Choose(*enemy, AttackType))
            return TaskStatus::Failure;
        enemy->StartAtttackIndicator();
        enemy->TellOthers("SyncAttackIndicator", {false});
        return TaskStatus::Success;
    }
};

class ApeBossShockwaveAttackAction : public ApeBossAttack {
    void OnStart() override {
        enemy->CanJump = false;
        ApeBossAttack::OnStart();
    }
};

// Shows which way the rocks will run.
class ApeBossAttackIndicatorAction : public EnemyTask<ApeBoss> {
public:
    float Timer = 0.1f;  // seconds
    ApeBossAttackTypes AttackType = ApeBossAttackTypes::MountainAttack;

private:
    void OnStart() override {
        timeLeft = Timer;
        isRefused = !Choose(*enemy, AttackType);
        if (isRefused) return;
        enemy->StartMountainIndicator();
        enemy->TellOthers("SyncAttackIndicator", {true});
    }
    TaskStatus OnTick() override {
        if (isRefused) return TaskStatus::Failure;
        timeLeft -= TickInterval();
        return timeLeft <= 0 ? TaskStatus::Success : TaskStatus::Running;
    }

    float timeLeft = 0;
    bool isRefused = false;
};

class ApeBossMountainJumpAction : public EnemyTask<ApeBoss> {
    void OnStart() override {
        enemy->InAirForMountainJump = false;
        enemy->StartJumpInPlace();
    }
    TaskStatus OnTick() override {
        return enemy->InAirForMountainJump ? TaskStatus::Success : TaskStatus::Running;
    }
};

class ApeBossMountainAttackAction : public ApeBossAttack {
    void OnStart() override {
        ApeBossAttack::OnStart();
        enemy->TellMountainAttack();
    }
};

DESCRIBE(ApeBossRotateAction, TreeTask, RotationSpeed, TimeForRotating)
DESCRIBE(ApeBossRotateAfterRocketAttackAction, ApeBossRotateAction)
DESCRIBE(ApeBossCheckDistanceAction, TreeTask, Distance)
DESCRIBE(ApeBossMoveAction, TreeTask, RotationSpeed, TimeForMoving)
DESCRIBE(ApeBossRocketAttackAction, TreeTask, AttackType)
DESCRIBE(ApeBossLaserChargerAction, TreeTask, TimeForCharging, RotationSpeed)
DESCRIBE(ApeBossLaserAttackAction, TreeTask, AttackType, TimeForAttack)
DESCRIBE(ApeBossAttackIndicatorForJump, TreeTask, DistancefromTarget, AttackType)
DESCRIBE(ApeBossShockwaveAttackAction, TreeTask)
DESCRIBE(ApeBossAttackIndicatorAction, TreeTask, Timer, AttackType)
DESCRIBE(ApeBossMountainJumpAction, TreeTask)
DESCRIBE(ApeBossMountainAttackAction, TreeTask)
