#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "game/bosses/core/BossTasks.h"
#include "game/bosses/jungle/ApeBoss.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/stage/CinematicScene.h"

// ---- Turning and walking ----

class ApeBossRotateAction : public TimedTask<ApeBoss> {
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
        if (!target) return Refuse();
        Aim(target);
        enemy->StartRotate();
        enemy->DistanceFromTarget = Distance(object->Position(), target->Position());
    }
    bool IsDone() override { return Faces(*object, enemy->GetTargetDirection()); }
    void OnEnd() override { enemy->StopRotate(); }
};

class ApeBossRotateAfterRocketAttackAction : public ApeBossRotateAction {
    void Aim(SceneObject* target) override { enemy->SetTargetAfterRocketAttack(target); }
};

class ApeBossCheckDistanceAction : public EnemyTask<ApeBoss> {
public:
    float Distance = 6;  // succeeds at this distance or closer

private:
    TaskStatus OnTick() override {
        return enemy->DistanceFromTarget <= Distance ? TaskStatus::Success : TaskStatus::Failure;
    }
};

class ApeBossMoveAction : public TimedTask<ApeBoss> {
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
        // His tree may have restarted while he was aiming.
        if (object->Get<Animator>()->GetBool("Laser")) enemy->StopLaserAttack();
    }
    TaskStatus OnTick() override {
        if (CinematicScene::Instance) return TaskStatus::Running;
        enemy->StartMove();
        return TimedTask::OnTick();
    }
    bool IsDone() override { return IsAt(*object, destination); }
    void OnEnd() override { enemy->StopMove(); }

    Vector3 destination;
};

// ---- Attacks: only the beam may run twice in a row ----

// Lifts his tubes out of his back, unless rockets were his last attack.
class ApeBossRaiseTubesAction : public TimedTask<ApeBoss> {
public:
    float Timer = 0.6f;  // seconds

private:
    void OnStart() override {
        timeLeft = Timer;
        if (enemy->AttackType == ApeBossAttackTypes::RocketAttack) return Refuse();
        enemy->RaiseTubes();
    }
    bool MustResume() const override { return true; }
};

class ApeBossRocketAttackAction : public AttackTask<ApeBoss> {
public:
    ApeBossAttackTypes AttackType = ApeBossAttackTypes::RocketAttack;

private:
    void OnStart() override {
        if (!Choose(AttackType)) return Refuse();
        AttackTask::OnStart();
        enemy->SendRocketAttack();
    }
};

class ApeBossLaserChargerAction : public TimedTask<ApeBoss> {
public:
    float TimeForCharging = 1.3f;  // seconds
    float RotationSpeed = 3;       // fraction of the turn to the target, per second

private:
    void OnStart() override {
        timeLeft = TimeForCharging;
        enemy->SetLaserRotationSpeed(RotationSpeed);
        enemy->StartLaserCharger();
    }
    void OnEnd() override { enemy->StopLaserCharger(); }
    void OnPause() override { enemy->StopLaserCharger(); }
    void OnResume() override { enemy->StartLaserCharger(); }
};

class ApeBossLaserAttackAction : public LaserTask<ApeBoss> {
public:
    ApeBossLaserAttackAction() { AttackType = ApeBossAttackTypes::LaserAttack; }
};

// Marks where he will come down. Fails when the target is too near for a leap.
class ApeBossAttackIndicatorForJump : public EnemyTask<ApeBoss> {
public:
    float DistancefromTarget = 3;
    ApeBossAttackTypes AttackType = ApeBossAttackTypes::ShockWaveAttack;

private:
    TaskStatus OnTick() override {
        if (enemy->DistanceFromTarget <= DistancefromTarget || !Choose(AttackType))
            return TaskStatus::Failure;
        enemy->StartAtttackIndicator();
        return TaskStatus::Success;
    }
};

class ApeBossShockwaveAttackAction : public AttackTask<ApeBoss> {
    void OnStart() override {
        enemy->CanJump = false;
        AttackTask::OnStart();
    }
};

// Shows which way the rocks will run.
class ApeBossAttackIndicatorAction : public TimedTask<ApeBoss> {
public:
    float Timer = 0.1f;  // seconds
    ApeBossAttackTypes AttackType = ApeBossAttackTypes::MountainAttack;

private:
    void OnStart() override {
        timeLeft = Timer;
        if (!Choose(AttackType)) return Refuse();
        enemy->StartMountainIndicator();
        enemy->SendToOthers("SyncAttackIndicator", {true, enemy->object->Position()});
    }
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

class ApeBossMountainAttackAction : public AttackTask<ApeBoss> {
    void OnStart() override {
        AttackTask::OnStart();
        enemy->SendMountainAttack();
    }
};

DESCRIBE(ApeBossRotateAction, TreeTask, RotationSpeed, TimeForRotating)
DESCRIBE(ApeBossRotateAfterRocketAttackAction, ApeBossRotateAction)
DESCRIBE(ApeBossCheckDistanceAction, TreeTask, Distance)
DESCRIBE(ApeBossMoveAction, TreeTask, RotationSpeed, TimeForMoving)
DESCRIBE(ApeBossRaiseTubesAction, TreeTask, Timer)
DESCRIBE(ApeBossRocketAttackAction, TreeTask, AttackType)
DESCRIBE(ApeBossLaserChargerAction, TreeTask, TimeForCharging, RotationSpeed)
DESCRIBE(LaserTask<ApeBoss>, TreeTask, AttackType, TimeForAttack)
DESCRIBE(ApeBossLaserAttackAction, LaserTask<ApeBoss>)
DESCRIBE(ApeBossAttackIndicatorForJump, TreeTask, DistancefromTarget, AttackType)
DESCRIBE(ApeBossShockwaveAttackAction, TreeTask)
DESCRIBE(ApeBossAttackIndicatorAction, TreeTask, Timer, AttackType)
DESCRIBE(ApeBossMountainJumpAction, TreeTask)
DESCRIBE(ApeBossMountainAttackAction, TreeTask)
