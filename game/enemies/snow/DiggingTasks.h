// How drills of every size dig themselves in, and how long they stay underground.
#pragma once

#include "engine/Random.h"
#include "game/combat/EnemyBehavior.h"
#include "game/enemies/core/EnemyTask.h"

template <class Enemy>
class DigTask : public EnemyTask<Enemy> {
    void OnStart() override { this->enemy->StartDrilling(); }
    TaskStatus OnTick() override {
        return this->enemy->DrillFinished ? TaskStatus::Success : TaskStatus::Running;
    }
    bool MustResume() const override { return true; }
};

class HideTask : public TimedTask<EnemyBehavior> {
public:
    float TimerMin = 0.6f, TimerMax = 1.4f;  // seconds

private:
    void OnStart() override { timeLeft = Chance().Range(TimerMin, TimerMax); }
    bool MustResume() const override { return true; }
};
