// Runs the tree of one file on one object, a tick each frame. After a success the next task starts
// with the next tick; after a failure a selector goes on at once; a finished tree begins again.
#pragma once

#include <map>

#include "engine/Component.h"
#include "engine/Math.h"

class TreeNode;

class BehaviourTree : public Component {
public:
    BehaviourTree();
    ~BehaviourTree() override;

    std::string file;  // content/trees/<file>.json

    // Values that the tree's tasks share. 0 until somebody sets them.
    float GetVariable(const std::string& name) const { return Find(name).x; }
    void SetVariable(const std::string& name, float value) { variables[name] = {value, 0, 0}; }
    Vector3 GetVector(const std::string& name) const { return Find(name); }
    void SetVector(const std::string& name, Vector3 value) { variables[name] = value; }

    bool timePasses = true;  // else whoever Waits does so for longer

    // Lets every task end what it drives, also what its like had begun in another player's game.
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
    void CutOff();
    Vector3 Find(const std::string& variable) const;

    std::unique_ptr<TreeNode> root;
    std::map<std::string, Vector3> variables;  // a number is the x of one
    bool isTicking = false;
    bool isHeld = false;  // switched off in a task that cannot begin anew
};
