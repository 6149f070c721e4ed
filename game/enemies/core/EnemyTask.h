// Bases of the tasks of one kind of enemy. Trees tick on while the stage is paused or the enemy
// frozen; tasks stand still then, and tell their enemy once when that begins and once when it ends.
#pragma once

#include "engine/SceneObject.h"
#include "engine/trees/TreeTask.h"
#include "game/stage/StagePause.h"

template <class Enemy>
class EnemyTask : public TreeTask {
protected:
    virtual TaskStatus OnTick() = 0;  // unless the stage is paused or the enemy frozen
    virtual void OnPause() {}         // switch off what you drive ...
    virtual void OnResume() {}        // ... and on again

    void OnAwake() override {
        enemy = object->Get<Enemy>();
        isHeld = false;
    }
    TaskStatus OnUpdate() override {
        if (IsStagePaused() || enemy->IsFrozen()) {
            if (!std::exchange(isHeld, true)) OnPause();
            return TaskStatus::Running;
        }
        if (std::exchange(isHeld, false)) OnResume();
        return OnTick();
    }

    Ref<Enemy> enemy;

private:
    bool isHeld = false;
};

// Lets the enemy attack until it has set its `AttackFinished`, also when its tree is cut off.
template <class Enemy>
class AttackTask : public EnemyTask<Enemy> {
protected:
    void OnStart() override {
        this->enemy->AttackFinished = false;
        this->enemy->StartAttack();
    }
    TaskStatus OnTick() override {
        return this->enemy->AttackFinished ? TaskStatus::Success : TaskStatus::Running;
    }
    bool Holds() const override { return true; }
    void OnPause() override { this->enemy->StopAttack(); }
    void OnResume() override { this->enemy->StartAttack(); }
};
