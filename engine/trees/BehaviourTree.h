// Runs a file's behaviour tree on one object, one tick per frame. After a success the next task
// starts in the next tick; after a failure a selector moves on at once; a finished tree restarts.
#pragma once

#include <map>
#include <memory>

#include "engine/Component.h"
#include "engine/Math.h"

class TreeNode;

class BehaviourTree : public Component {
public:
    BehaviourTree();
    ~BehaviourTree() override;

    std::string file;  // content/trees/<file>.json

    // Values shared by the tree's tasks; 0 until set.
    float GetVariable(const std::string& name) const { return Find(name).x; }
    void SetVariable(const std::string& name, float value) { variables[name] = {value, 0, 0}; }
    Vector3 GetVector(const std::string& name) const { return Find(name); }
    void SetVector(const std::string& name, Vector3 value) { variables[name] = value; }

    bool timePasses = true;  // if false, Wait nodes don't count down

    // Ends every task, even those that were started in another player's game.
    void EndAll();

    static float TickInterval();
    static void TickAll();

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void CheckContent(ContentReport& report) const override;
    void Tick();
    void Halt();
    Vector3 Find(const std::string& variable) const;

    std::unique_ptr<TreeNode> root;
    std::map<std::string, Vector3> variables;  // numbers are stored as x
    bool isTicking = false;
    bool isSuspended = false;  // disabled during a task that can't restart
};
