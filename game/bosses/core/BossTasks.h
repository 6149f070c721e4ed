// Tasks that several bosses share.
#pragma once

#include "game/enemies/core/EnemyTask.h"

// Keeps turning to the closest player for a while. Fails if no player is alive.
template <class Boss>
class FollowTask : public TimedTask<Boss> {
public:
    float Timer = 1;            // seconds
    float RotationSpeed = 240;  // degrees a second

private:
    void OnStart() override {
        SceneObject* target = this->enemy->FindClosestPlayer();
        if (!target) return this->Refuse();
        this->timeLeft = Timer;
        this->enemy->KeepFacing(*target, RotationSpeed);
    }
    void OnEnd() override {
        if (this->enemy) this->enemy->StopRotatingTowardsTarget();
    }
};

// Fires a laser for a while.
template <class Boss>
class LaserTask : public AttackTask<Boss> {
public:
    decltype(Boss::AttackType) AttackType{};
    float TimeForAttack = 2;  // seconds

private:
    void OnStart() override {
        this->timeLeft = TimeForAttack;
        this->Choose(AttackType);
        this->enemy->StartLaserAttack();
        AttackTask<Boss>::OnStart();
    }
    bool IsDone() override { return false; }
    void OnEnd() override {
        if (this->enemy) this->enemy->StopLaserAttack();
        AttackTask<Boss>::OnEnd();
    }
};
