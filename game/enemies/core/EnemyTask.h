// Bases of the tasks of one kind of enemy. Trees tick on while the stage is paused or the enemy
// frozen; tasks neither begin nor go on then. One that drives its enemy hears when that begins and
// when it ends.
#pragma once

#include "engine/SceneObject.h"
#include "engine/trees/TreeTask.h"

template <class Enemy>
class EnemyTask : public TreeTask {
protected:
    virtual TaskStatus OnTick() = 0;  // unless the stage is paused or the enemy frozen
    virtual void OnPause() {}         // switch off what you drive ...
    virtual void OnResume() {}        // ... and on again

    // For OnStart, when there is nothing to do: the task fails.
    void Refuse() { isRefused = true; }
    // Notes in its `AttackType` what the enemy does next. False when that was the last thing, too.
    template <class Kind>
    bool Choose(Kind kind) {
        return std::exchange(enemy->AttackType, kind) != kind;
    }

    void OnAwake() override {
        enemy = object->Get<Enemy>();
        isHeld = false;
    }
    bool MayStart() const override { return !enemy->IsHeld(); }
    TaskStatus OnUpdate() override {
        if (std::exchange(isRefused, false)) return TaskStatus::Failure;
        if (enemy->IsHeld()) {
            if (!std::exchange(isHeld, true)) OnPause();
            return TaskStatus::Running;
        }
        if (std::exchange(isHeld, false)) OnResume();
        return OnTick();
    }

    Ref<Enemy> enemy;

private:
    bool isHeld = false, isRefused = false;
};

// Ends when its time is over, or as soon as it is done.
template <class Enemy>
class TimedTask : public EnemyTask<Enemy> {
protected:
    virtual bool IsDone() { return false; }

    TaskStatus OnTick() override {
        timeLeft -= TreeTask::TickInterval();
        return timeLeft <= 0 || IsDone() ? TaskStatus::Success : TaskStatus::Running;
    }

    float timeLeft = std::numeric_limits<float>::infinity();  // seconds; OnStart sets it
};

// Lets the enemy attack until it has set its `AttackFinished`; one without such a field, until it
// has done with `Attack`. Goes on when its tree was cut off.
template <class Enemy>
class AttackTask : public TimedTask<Enemy> {
protected:
    void OnStart() override {
        if constexpr (HasEnd) this->enemy->AttackFinished = false;
        this->enemy->StartAttack();
    }
    bool IsDone() override {
        if constexpr (HasEnd)
            return this->enemy->AttackFinished;
        else
            return !this->enemy->StartAttacking;
    }
    void OnEnd() override {
        if (this->enemy) this->enemy->StopAttack();
    }
    bool Holds() const override { return true; }

private:
    static constexpr bool HasEnd = requires(Enemy & enemy) { enemy.AttackFinished; };
};
