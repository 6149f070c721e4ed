// A task of a behaviour tree: something that an enemy does until it is finished. Its fields are
// read from the tree's file and live as long as the tree.
#pragma once

#include "engine/SceneObject.h"

enum class TaskStatus { Running, Success, Failure };

class BehaviourTree;

class TreeTask {
public:
    virtual ~TreeTask() = default;

    // Called on all tasks in order each time the tree is enabled, unless it resumes a held task.
    virtual void OnAwake() {}
    virtual bool MayStart() const { return true; }  // if false, asked again in the next tick
    virtual void OnStart() {}                       // in the same tick as the first update
    virtual TaskStatus OnUpdate() = 0;
    // Called after Success or Failure, or when the tree is disabled before that: stop whatever the
    // task controls. May come without a start, if the task began in another player's game.
    virtual void OnEnd() {}
    // Return true while the task can't restart, for example in the air or underground: if the tree
    // is disabled then, it later resumes here.
    virtual bool MustResume() const { return false; }

    BehaviourTree* tree = nullptr;  // set before OnAwake
    SceneObject* object = nullptr;  // the object that the tree runs on

protected:
    static float TickInterval();  // game time between two ticks
};
