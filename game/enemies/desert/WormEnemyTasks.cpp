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
    TaskStatus OnTick() override {
        timeLeft -= TickInterval();
        return timeLeft <= 0 ? TaskStatus::Success : AttackTask::OnTick();
    }

    float timeLeft = 0;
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

class WormEnemyMoveAction : public EnemyTask<WormEnemy> {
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
        timeLeft -= TickInterval();
        return enemy->AtPosition || timeLeft <= 0 ? TaskStatus::Success : TaskStatus::Running;
    }
    bool Holds() const override { return true; }

    float timeLeft = 0;
};

DESCRIBE(WormEnemyRotateAction, TurnTask)
DESCRIBE(WormEnemyAttackAction, TreeTask, Timer)
DESCRIBE(WormEnemyHideAction, TreeTask, TimerMin, TimerMax)
DESCRIBE(WormEnemyMoveAction, TreeTask, Timer)
