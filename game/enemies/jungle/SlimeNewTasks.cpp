#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/jungle/SlimeNewSC.h"

// Drives to its goal.
class SlimeNewTask : public TimedTask<SlimeNewSC> {
public:
    float DistanceToStop = 0.2f;

protected:
    TaskStatus OnTick() override {
        if (!std::exchange(isDriving, true)) enemy->Drive(goal);
        return TimedTask::OnTick();
    }
    bool IsDone() override { return enemy->Stop || IsAt(*object, goal, DistanceToStop); }
    void OnEnd() override {
        isDriving = false;
        enemy->Rest();
    }

    Vector3 goal;

private:
    bool isDriving = false;
};

class SlimeNewMoveAction : public SlimeNewTask {
public:
    EnemyMovementDirection MovementDirection = EnemyMovementDirection::NormalMove;
    int TilesToMoveMin = 3, TilesToMoveMax = 8;
    float RotationSpeed = 540;

private:
    void OnAwake() override {
        SlimeNewTask::OnAwake();
        enemy->SetMovementDirection(MovementDirection);
        enemy->SetRotationSpeed(RotationSpeed);
    }
    // The tiles on the way are free, but an enemy that isn't in the middle of its own tile may clip
    // the corner of a stone.
    void OnStart() override {
        constexpr int maxAttempts = 10;
        for (int i = 0; i < maxAttempts && (i == 0 || !HasClearPath(*object, goal)); ++i)
            goal =
                enemy->CalculateDestination(TilesToMoveMin, TilesToMoveMax, OverObstacleMove::No);
    }
};

// Rams the spot where it saw the closest player, if that is near and nothing is in the way.
class SlimeNewAttackAction : public SlimeNewTask {
public:
    float TimeToGather = 0.45f;  // before it charges, so that the player can step aside
    float AttackTimer = 1.5f;    // the longest charge, in seconds
    float Distance = 7;

private:
    void OnStart() override {
        timeToGather = TimeToGather;
        timeLeft = AttackTimer;
        target = enemy->FindClosestOnlyVisiblePlayer();
        if (!target) return;
        goal = target->Position().Flat();
        if (!HasClearPath(*object, goal)) target = nullptr;
    }
    TaskStatus OnTick() override {
        if (!target || !IsAt(*object, goal, Distance)) return TaskStatus::Failure;
        if ((timeToGather -= TickInterval()) > 0) {
            enemy->WindUp(goal);
            return TaskStatus::Running;
        }
        return SlimeNewTask::OnTick();
    }

    Ref<SceneObject> target;
    float timeToGather = 0;
};

// Returns to the middle, which leaves plenty of room in all directions.
class SlimeNewStartPositionAction : public SlimeNewTask {
    void OnStart() override { goal = enemy->GetStartPos(); }
    TaskStatus OnTick() override {
        return HasClearPath(*object, goal) ? SlimeNewTask::OnTick() : TaskStatus::Failure;
    }
};

// Holds the tree up until TriggersInside is set.
class RushCheckForWaterAction : public TreeTask {
    TaskStatus OnUpdate() override {
        return object->Get<SlimeNewSC>()->TriggersInside ? TaskStatus::Success
                                                         : TaskStatus::Running;
    }
};

DESCRIBE(SlimeNewTask, TreeTask, DistanceToStop)
DESCRIBE(SlimeNewMoveAction, SlimeNewTask, MovementDirection, TilesToMoveMin, TilesToMoveMax,
         RotationSpeed)
DESCRIBE(SlimeNewAttackAction, SlimeNewTask, TimeToGather, AttackTimer, Distance)
DESCRIBE(SlimeNewStartPositionAction, SlimeNewTask)
DESCRIBE(RushCheckForWaterAction, TreeTask)
