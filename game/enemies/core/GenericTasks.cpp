// Tasks that any enemy's tree can use. Their timers stop while the stage is paused.
#include "engine/Random.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/stage/StagePause.h"

class WaitBeforeAttackAction : public EnemyTask<EnemyBehavior> {
public:
    float WaitTimer = 1;

private:
    void OnStart() override { _currentTimer = WaitTimer; }
    TaskStatus OnTick() override {
        if (_currentTimer <= 0) return TaskStatus::Success;
        _currentTimer -= TickInterval();
        return TaskStatus::Running;
    }
    float _currentTimer = 0;
};

// Keeps enemies of one kind from all starting at the same time.
class WaitRandomForFirstTimeOnly : public EnemyTask<EnemyBehavior> {
public:
    float WaitTimerMin = 0, WaitTimerMax = 1;

private:
    void OnAwake() override {
        EnemyTask::OnAwake();
        if (!std::exchange(isTimePicked, true))
            _waitTimer = Chance().Range(WaitTimerMin, WaitTimerMax);
    }
    TaskStatus OnTick() override {
        if (_waitTimer <= 0) return TaskStatus::Success;
        _waitTimer -= TickInterval();
        return TaskStatus::Running;
    }
    float _waitTimer = 0;
    bool isTimePicked = false;
};

class TimerForSuccesAction : public TimedTask<EnemyBehavior> {
public:
    float Timer = 1;

private:
    void OnStart() override { timeLeft = Timer; }
};

// Fails if a walker doesn't reach its destination in time.
class ChangeDestinationAction : public TreeTask {
public:
    float ChangeDestinationTimer = 3, DistanceToSuccess = 0.5f;

private:
    void OnStart() override {
        _changeDestinationTimerReset = ChangeDestinationTimer;
        _destination = object->Get<MatrixMovingEnemies>()->Destination;
    }
    TaskStatus OnUpdate() override {
        if (IsStagePaused()) return TaskStatus::Success;
        if (_changeDestinationTimerReset <= 0) return TaskStatus::Failure;
        if (Distance(object->Position(), _destination) <= DistanceToSuccess)
            return TaskStatus::Success;
        _changeDestinationTimerReset -= TickInterval();
        return TaskStatus::Running;
    }
    float _changeDestinationTimerReset = 0;
    Vector3 _destination;
};

DESCRIBE(WaitBeforeAttackAction, TreeTask, WaitTimer)
DESCRIBE(WaitRandomForFirstTimeOnly, TreeTask, WaitTimerMin, WaitTimerMax)
DESCRIBE(TimerForSuccesAction, TreeTask, Timer)
DESCRIBE(ChangeDestinationAction, TreeTask, ChangeDestinationTimer, DistanceToSuccess)
