// A task of a behaviour tree: what an enemy does until it is done with it. Its fields come from the
// tree's file and live as long as the tree.
#pragma once

#include "engine/SceneObject.h"

enum class TaskStatus { Running, Success, Failure };

class BehaviourTree;

class TreeTask {
public:
    virtual ~TreeTask() = default;

    // Each time the tree is switched on, for all its tasks in order.
    virtual void OnAwake() {}
    virtual bool MayStart() const { return true; }  // else it is asked again in the next tick
    virtual void OnStart() {}                       // in the same tick as the first update
    virtual TaskStatus OnUpdate() = 0;
    // After Success or Failure, and when the tree is switched off meanwhile: switch off what you
    // drive. Also without a start, where another player's game had begun it.
    virtual void OnEnd() {}
    // Whoever is in the air or under ground cannot begin anew: its tree goes on here when it comes
    // back.
    virtual bool Holds() const { return false; }

    BehaviourTree* tree = nullptr;  // set before OnAwake
    SceneObject* object = nullptr;  // whose tree it is

protected:
    static float TickInterval();  // game time between two ticks
};
