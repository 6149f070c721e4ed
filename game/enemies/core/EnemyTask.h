// Base classes for the tasks of one kind of enemy. Trees keep ticking while the stage is paused or
// the enemy is frozen, but tasks neither start nor continue then. A task that drives its enemy is
// told when such a hold begins and ends.
#pragma once

#include "engine/SceneObject.h"
#include "engine/trees/TreeTask.h"

template <class Enemy>
class EnemyTask : public TreeTask {
protected:
    virtual TaskStatus OnTick() = 0;  // not called while the stage is paused or the enemy frozen
    virtual void OnPause() {}         // stop whatever the task drives ...
    virtual void OnResume() {}        // ... and start it again

    // For OnStart, when there is nothing to do: makes the task fail.
    void Refuse() { isRefused = true; }
    // Stores the enemy's next action in `AttackType`. Returns false if the last one was the same.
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

// Succeeds when its time is up, or as soon as IsDone returns true.
template <class Enemy>
class TimedTask : public EnemyTask<Enemy> {
protected:
    virtual bool IsDone() { return false; }

    TaskStatus OnTick() override {
        timeLeft -= TreeTask::TickInterval();
        return timeLeft <= 0 || IsDone() ? TaskStatus::Success : TaskStatus::Running;
    }

    float timeLeft = std::numeric_limits<float>::infinity();  // seconds; set by OnStart
};

// Lets the enemy attack until it sets its `AttackFinished` or, if it has no such field, until it
// stops attacking. Continues after its tree was interrupted.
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
    bool MustResume() const override { return true; }

private:
    static constexpr bool HasEnd = requires(Enemy & enemy) { enemy.AttackFinished; };
};
