// Enemies that dig themselves in and come up in another place. Their animator's "DigIn" holds as
// long as they are to be below.
#pragma once

#include "engine/Random.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyTask.h"

class BurrowingEnemy : public MatrixMovingEnemies {
public:
    float BeneathGround = 1.3f;  // how deep it digs
    float HideSpeed = 5;         // of the whole way, a second
    bool HideFinished = false;   // buried
    bool AtPosition = false;     // has come up since it set out

    virtual void StartHiding();
    bool IsDigging() const;  // below, or on its way there
    void DoOnDeath() override;

    // The clips'
    void HideCollider() { SetBuried(true); }
    void ShowCollider() { SetBuried(false); }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

    void StopHiding();                               // comes up where it is
    virtual void TellDigging(bool isDiggingIn) = 0;  // both clients, by a call of its own
    void JumpTo(Vector3 place);                      // for such a call

private:
    void Dig();
    void SetBuried(bool isBuried);

    Ref<class Collider> Collider;  // off while it is buried
    float timeToDig = 0;           // until it sinks or rises
};

class BuryTask : public EnemyTask<BurrowingEnemy> {
public:
    float TimerMin = 1.8f, TimerMax = 2.6f;  // the shortest time below, with the way down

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
    bool Holds() const override { return true; }

    float timeLeft = 0;
};

// Lets it choose a place, and come up there.
class SurfaceTask : public TimedTask<BurrowingEnemy> {
public:
    float Timer = 3;  // the longest way up

private:
    void OnStart() override {
        timeLeft = Timer;
        enemy->AtPosition = false;
        enemy->StartMove();
    }
    TaskStatus OnTick() override {
        if (enemy->StartMoving) return TaskStatus::Running;  // finds no place
        return TimedTask::OnTick();
    }
    bool IsDone() override { return enemy->AtPosition; }
    bool Holds() const override { return true; }
};
