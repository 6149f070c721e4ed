// Enemies that dig themselves in and surface somewhere else. Their animator's "DigIn" stays true
// for as long as they should be underground.
#pragma once

#include "engine/Random.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyTask.h"

class BurrowingEnemy : public MatrixMovingEnemies {
public:
    float BeneathGround = 1.3f;  // how deep it digs
    float HideSpeed = 5;         // in multiples of that depth per second
    bool HideFinished = false;   // fully buried
    bool AtPosition = false;     // has surfaced again

    virtual void StartHiding();
    bool IsDigging() const;  // underground, or on its way there
    void DoOnDeath() override;

    // Called by the animation.
    void HideCollider() { SetBuried(true); }
    void ShowCollider() { SetBuried(false); }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

    void StopHiding();                                // surfaces where it is
    virtual void ShareDigging(bool isDiggingIn) = 0;  // sends a remote call to both clients
    void JumpTo(Vector3 position);                    // for use in that call

private:
    void Dig();
    void SetBuried(bool isBuried);

    Ref<class Collider> Collider;  // disabled while it is buried
    float timeToDig = 0;           // seconds until it sinks or rises
};

class BuryTask : public EnemyTask<BurrowingEnemy> {
public:
    float TimerMin = 1.8f, TimerMax = 2.6f;  // shortest time underground, including the way down

protected:
    void OnStart() override {
        timeLeft = Chance().Range(TimerMin, TimerMax);
        enemy->StartHiding();
    }

private:
    TaskStatus OnTick() override {
        timeLeft -= TickInterval();
        bool isOver = timeLeft <= 0 && enemy->HideFinished;
        return isOver ? TaskStatus::Success : TaskStatus::Running;
    }
    bool MustResume() const override { return true; }

    float timeLeft = 0;
};

// Makes the enemy choose a place and surface there.
class SurfaceTask : public TimedTask<BurrowingEnemy> {
public:
    float Timer = 3;  // time limit for surfacing, in seconds

private:
    void OnStart() override {
        timeLeft = Timer;
        enemy->AtPosition = false;
        enemy->StartMove();
    }
    TaskStatus OnTick() override {
        if (enemy->StartMoving) return TaskStatus::Running;  // hasn't found a place yet
        return TimedTask::OnTick();
    }
    bool IsDone() override { return enemy->AtPosition; }
    bool MustResume() const override { return true; }
};
