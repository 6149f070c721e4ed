// Base of the tasks of one kind of enemy. Trees tick on while the stage is paused; tasks then hold
// still.
#pragma once

#include "engine/SceneObject.h"
#include "engine/trees/TreeTask.h"

bool IsStagePaused();

template <class Enemy>
class EnemyTask : public TreeTask {
protected:
    void OnAwake() override { enemy = object->Get<Enemy>(); }

    // Tells the first tick of a pause, and the first one after it.
    bool HasJustPaused() { return !std::exchange(isBeingPaused, true); }
    bool HasJustResumed() { return std::exchange(isBeingPaused, false); }

    Ref<Enemy> enemy;

private:
    bool isBeingPaused = false;
};
