#include "engine/Random.h"
#include "game/bosses/jungle/ApeBoss.h"
#include "game/enemies/core/Arena.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/core/Steering.h"
#include "game/enemies/core/WalkTask.h"

class ApeBossRotateAction : public FaceTask<ApeBoss> {};

class ApeBossMoveAction : public EnemyTask<ApeBoss> {
public:
    float TimeForMoving = 2;  // seconds at most

private:
    void OnStart() override {
        timeLeft = TimeForMoving;
        Area arena = Arena(1);
        place = {Chance().Range(arena.from.x, arena.to.x), 0,
                 Chance().Range(arena.from.z, arena.to.z)};
        enemy->SetDestination(place);
        enemy->StartMove();
    }
    TaskStatus OnTick() override {
        timeLeft -= TickInterval();
        return IsAt(*object, place) || timeLeft <= 0 ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnPause() override { enemy->StopMove(); }
    void OnResume() override { enemy->StartMove(); }
    void OnEnd() override { enemy->StopMove(); }

    Vector3 place;
    float timeLeft = 0;
};

// Fails when this was the last attack too, or the target is too near for it.
class ApeBossAttackAction : public EnemyTask<ApeBoss> {
public:
    ApeBossAttackTypes AttackType = ApeBossAttackTypes::RocketAttack;
    float DistancefromTarget = 0;

private:
    void OnStart() override {
        SceneObject* target = enemy->FindClosestPlayer();
        isRefused = enemy->AttackType == AttackType || !target ||
                    Distance(target->Position(), object->Position()) <= DistancefromTarget;
        if (!isRefused) enemy->BeginAttack(AttackType);
    }
    TaskStatus OnTick() override {
        if (isRefused) return TaskStatus::Failure;
        return enemy->AttackFinished ? TaskStatus::Success : TaskStatus::Running;
    }
    bool Holds() const override { return true; }

    bool isRefused = false;
};

DESCRIBE(ApeBossRotateAction, TurnTask)
DESCRIBE(ApeBossMoveAction, TreeTask, TimeForMoving)
DESCRIBE(ApeBossAttackAction, TreeTask, AttackType, DistancefromTarget)
