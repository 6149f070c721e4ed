// Runs the tree of one file on one object, a tick each frame. After a success the next task starts
// with the next tick; after a failure a selector goes on at once; a finished tree begins again.
#pragma once

#include <map>

#include "engine/Component.h"

class TreeNode;

class BehaviourTree : public Component {
public:
    BehaviourTree();
    ~BehaviourTree() override;

    std::string file;  // content/trees/<file>.json

    // Values that the tree's tasks share. 0 until somebody sets them.
    float GetVariable(const std::string& name) const;
    void SetVariable(const std::string& name, float value) { variables[name] = value; }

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

    std::unique_ptr<TreeNode> root;
    std::map<std::string, float> variables;
    bool isTicking = false;
    bool isHeld = false;  // switched off in a task that cannot begin anew
};
