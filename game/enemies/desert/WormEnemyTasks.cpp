#include "engine/Random.h"
#include "game/enemies/core/WalkTask.h"
#include "game/enemies/desert/WormEnemy.h"

class WormEnemyRotateAction : public FaceTask<WormEnemy> {};

class WormEnemyAttackAction : public AttackTask<WormEnemy> {
public:
    float Timer = 6;  // the longest volley

private:
    void OnStart() override {
        AttackTask::OnStart();
        timeLeft = Timer;
    }
    // A tree that begins anew may find it below.
    bool IsDone() override { return enemy->IsHidden || AttackTask::IsDone(); }
};

class WormEnemyHideAction : public EnemyTask<WormEnemy> {
public:
    float TimerMin = 1.8f, TimerMax = 2.6f;  // the shortest time below, with the way down

private:
    void OnStart() override {
        timeLeft = Chance().Range(TimerMin, TimerMax);
        enemy->StartHiding();
    }
    TaskStatus OnTick() override {
        timeLeft -= TickInterval();
        bool isOver = timeLeft <= 0 && enemy->HideFinished;
        return isOver ? TaskStatus::Success : TaskStatus::Running;
    }
    bool Holds() const override { return true; }

    float timeLeft = 0;
};

class WormEnemyMoveAction : public TimedTask<WormEnemy> {
public:
    float Timer = 3;  // the longest way up

private:
    void OnStart() override {
        timeLeft = Timer;
        enemy->AtPosition = enemy->HideFinished = false;
        enemy->StartMove();
    }
    TaskStatus OnTick() override {
        if (enemy->StartMoving) return TaskStatus::Running;  // finds no place
        return TimedTask::OnTick();
    }
    bool IsDone() override { return enemy->AtPosition; }
    bool Holds() const override { return true; }
};

DESCRIBE(WormEnemyRotateAction, TurnTask)
DESCRIBE(WormEnemyAttackAction, TreeTask, Timer)
DESCRIBE(WormEnemyHideAction, TreeTask, TimerMin, TimerMax)
DESCRIBE(WormEnemyMoveAction, TreeTask, Timer)
