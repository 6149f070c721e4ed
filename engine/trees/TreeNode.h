// The nodes of a running behaviour tree.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/trees/TreeTask.h"

class ContentReader;
class Json;

class TreeNode {
public:
    virtual ~TreeNode() = default;
    virtual TaskStatus Tick() = 0;
    virtual void Halt() {}  // ends running tasks
    virtual bool MustResume() const { return false; }
    virtual void ForEachTask(const std::function<void(TreeTask&)>&) {}
};

// Reads a node of a tree's file: {"Sequence": [...]}, {"Repeat": {...}}, {"Wait": 2}, {"SomeTask":
// {...}}.
std::unique_ptr<TreeNode> ReadTreeNode(const Json& json, ContentReader& reader);
