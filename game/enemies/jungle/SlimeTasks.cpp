#include "engine/Random.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/jungle/Slime.h"

class SlimeTask : public TimedTask<Slime> {
protected:
    void OnEnd() override { enemy->Rest(); }
};

class SlimeMoveAction : public SlimeTask {
public:
    EnemyMovementDirection MovementDirection = EnemyMovementDirection::NormalMove;
    int TilesToMoveMin = 2, TilesToMoveMax = 5;
    float RotationSpeed = 360;
    float DistanceToStop = 0.3f;
    float ChaseChance = 0;  // of driving towards the closest player; otherwise it goes anywhere

private:
    void OnAwake() override {
        SlimeTask::OnAwake();
        enemy->SetMovementDirection(MovementDirection);
        enemy->SetRotationSpeed(RotationSpeed);
    }
    void OnStart() override {
        bool isChasing = ChaseChance > 0 && Chance().Range(0.0f, 1.0f) < ChaseChance;
        SceneObject* player = isChasing ? enemy->FindClosestPlayer() : nullptr;
        enemy->Drive(
            player ? enemy->CalculateChaseDestination(*player, TilesToMoveMax, OverObstacleMove::No)
                   : enemy->CalculateDestination(TilesToMoveMin, TilesToMoveMax,
                                                 OverObstacleMove::No));
    }
    TaskStatus OnTick() override {
        return enemy->IsStuck ? TaskStatus::Failure : SlimeTask::OnTick();
    }
    bool IsDone() override {
        return IsAt(*object, enemy->Destination, DistanceToStop) || enemy->ArrivedAtDestination;
    }
};

// Rams the spot where the closest player stood, as long as that player is near.
class SlimeAttackAction : public SlimeTask {
public:
    float TimeToGather = 0.4f;  // before it charges, so that the player can step aside
    float AttackTimer = 2;      // the longest charge, in seconds
    float Distance = 5;
    float TimesFaster = 1;  // times its normal speed

private:
    void OnStart() override {
        timeToGather = TimeToGather;
        timeLeft = AttackTimer;
        isDriving = false;
        target = enemy->FindClosestVisiblePlayer();
        if (target) targetPosition = target->Position();
    }
    TaskStatus OnTick() override {
        if (enemy->IsStuck || !target || !IsAt(*object, target->Position(), Distance))
            return TaskStatus::Failure;
        timeToGather -= TickInterval();
        if (timeToGather > 0) {
            enemy->WindUp(targetPosition);
            return TaskStatus::Running;
        }
        if (!std::exchange(isDriving, true)) {
            enemy->SpeedFactor = TimesFaster;
            enemy->Drive(targetPosition);
        }
        return SlimeTask::OnTick();
    }
    bool IsDone() override {
        return IsAt(*object, enemy->Destination) || enemy->ArrivedAtDestination;
    }
    bool MustResume() const override { return true; }
    void OnEnd() override {
        SlimeTask::OnEnd();
        enemy->SpeedFactor = 1;
    }

    Ref<SceneObject> target;
    Vector3 targetPosition;
    float timeToGather = 0;
    bool isDriving = false;
};

// Frees a Slime that is stuck.
class SlimeResetPosition : public SlimeTask {
public:
    float TimeToSuccess = 1.5f;

private:
    void OnStart() override {
        timeLeft = TimeToSuccess;
        enemy->Drive(Slime::GetStartPosiition());
    }
    void OnEnd() override {
        SlimeTask::OnEnd();
        if (timeLeft <= 0) enemy->IsStuck = false;
    }
};

DESCRIBE(SlimeMoveAction, TreeTask, MovementDirection, TilesToMoveMin, TilesToMoveMax,
         RotationSpeed, DistanceToStop, ChaseChance)
DESCRIBE(SlimeAttackAction, TreeTask, TimeToGather, AttackTimer, Distance, TimesFaster)
DESCRIBE(SlimeResetPosition, TreeTask, TimeToSuccess)
