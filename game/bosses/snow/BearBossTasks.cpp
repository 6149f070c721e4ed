#include "engine/Random.h"
#include "game/bosses/snow/BearBoss.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/EnemyTask.h"

class BearBossMoveAction : public TimedTask<BearBoss> {
public:
    float TimeDurationMin = 1, TimeDurationMax = 2;  // seconds

private:
    void OnStart() override {
        enemy->StopFollow();  // the client that controlled him may have left mid-spin
        timeLeft = Chance().Range(TimeDurationMin, TimeDurationMax);
        enemy->GoTo(Spot(Arena(2, 2, 2, 2.5f)).Choose());
    }
    bool IsDone() override { return enemy->HasArrived(); }
    void OnEnd() override {
        if (enemy) enemy->StopMove();
    }
};

class BearBossTntAttackAction : public AttackTask<BearBoss> {
    void OnStart() override {
        if (!Choose(BearBossAttackTypes::TntAttack)) return Refuse();
        AttackTask::OnStart();
    }
};

// Turns to face slightly past the closest player, on alternating sides.
class BearBossRotateForPickaxeAttack : public EnemyTask<BearBoss> {
public:
    float RotationSpeed = 300;  // degrees a second

private:
    void OnStart() override {
        SceneObject* target = enemy->FindClosestPlayer();
        if (!target || !enemy->HasPickaxe() || !Choose(BearBossAttackTypes::PickaxeAttack))
            return Refuse();
        side = -side;
        direction = Quaternion::Euler(0, side * Chance().Range(5.0f, 15.0f), 0) *
                    FlatDirection(object->Position(), target->Position());
    }
    TaskStatus OnTick() override {
        TurnTowards(*object, direction, RotationSpeed * TickInterval());
        return Faces(*object, direction) ? TaskStatus::Success : TaskStatus::Running;
    }

    float side = 1;
    Vector3 direction;
};

class BearBossPickaxeAttackAction : public AttackTask<BearBoss> {};

// Fails while earlier traps are still there.
class BearBossMoveToTrapPos : public TimedTask<BearBoss> {
public:
    float RotationSpeed = 300;  // degrees a second

private:
    void OnStart() override {
        if (enemy->NumOfTraps > 0) return Refuse();
        Choose(BearBossAttackTypes::TrapAttack);
        enemy->GoToTrapPos();
    }
    bool IsDone() override {
        if (!enemy->HasArrived()) return false;
        enemy->StopMove();
        TurnTowards(*object, enemy->DirectionForTraps(), RotationSpeed * TickInterval());
        return Faces(*object, enemy->DirectionForTraps());
    }
    void OnEnd() override {
        if (enemy) enemy->StopMove();
    }
};

class BearBossTrapAttack : public AttackTask<BearBoss> {};

class BearBossFollowingAttackAction : public AttackTask<BearBoss> {
public:
    float Timer = 4;  // seconds, including his wind-up

private:
    void OnStart() override {
        SceneObject* target = enemy->FindClosestPlayer();
        if (!target) return Refuse();
        timeLeft = Timer;
        Choose(BearBossAttackTypes::FollowAttack);
        enemy->StartFollow(*target);
        AttackTask::OnStart();
    }
    bool IsDone() override { return false; }
    void OnEnd() override {
        if (enemy) enemy->StopFollow();
        AttackTask::OnEnd();
    }
};

DESCRIBE(BearBossMoveAction, TreeTask, TimeDurationMin, TimeDurationMax)
DESCRIBE(BearBossTntAttackAction, TreeTask)
DESCRIBE(BearBossRotateForPickaxeAttack, TreeTask, RotationSpeed)
DESCRIBE(BearBossPickaxeAttackAction, TreeTask)
DESCRIBE(BearBossMoveToTrapPos, TreeTask, RotationSpeed)
DESCRIBE(BearBossTrapAttack, TreeTask)
DESCRIBE(BearBossFollowingAttackAction, TreeTask, Timer)
