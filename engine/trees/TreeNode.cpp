#include "engine/trees/TreeNode.h"

#include "engine/Content.h"
#include "engine/Steps.h"
#include "engine/trees/BehaviourTree.h"

namespace {

using Nodes = std::vector<std::unique_ptr<TreeNode>>;

class Group : public TreeNode {
public:
    explicit Group(Nodes nodes) : nodes(std::move(nodes)) {}
    void Halt() override {
        for (auto& node : nodes) node->Halt();
    }
    bool MustResume() const override {
        return std::any_of(nodes.begin(), nodes.end(),
                           [](auto& node) { return node->MustResume(); });
    }
    void ForEachTask(const std::function<void(TreeTask&)>& act) override {
        for (auto& node : nodes) node->ForEachTask(act);
    }

protected:
    Nodes nodes;
};

class Sequence : public Group {
public:
    using Group::Group;
    TaskStatus Tick() override {
        TaskStatus status = nodes[current]->Tick();
        if (status == TaskStatus::Running) return status;
        if (status == TaskStatus::Success && ++current < nodes.size()) return TaskStatus::Running;
        current = 0;
        return status;
    }
    void Halt() override {
        Group::Halt();
        current = 0;
    }

private:
    size_t current = 0;
};

class Selector : public Group {
public:
    explicit Selector(Nodes nodes, bool isRandom = false)
        : Group(std::move(nodes)), isRandom(isRandom) {}
    TaskStatus Tick() override {
        if (!std::exchange(isRunning, true)) Begin();
        for (; current < nodes.size(); ++current) {
            TaskStatus status = nodes[order[current]]->Tick();
            if (status == TaskStatus::Failure) continue;
            isRunning = status == TaskStatus::Running;
            return status;
        }
        isRunning = false;
        return TaskStatus::Failure;
    }
    void Halt() override {
        Group::Halt();
        isRunning = false;
    }

private:
    void Begin() {
        current = 0;
        order.resize(nodes.size());
        for (size_t i = 0; i < order.size(); ++i) order[i] = i;
        if (isRandom) Chance().Shuffle(order);
    }

    bool isRandom, isRunning = false;
    std::vector<size_t> order;
    size_t current = 0;
};

class RandomSelector : public Selector {
public:
    explicit RandomSelector(Nodes nodes) : Selector(std::move(nodes), true) {}
};

// Runs all nodes at once: succeeds when all have succeeded, fails as soon as one fails.
class Parallel : public Group {
public:
    using Group::Group;
    TaskStatus Tick() override {
        isDone.resize(nodes.size());
        for (size_t i = 0; i < nodes.size(); ++i) {
            if (isDone[i]) continue;
            TaskStatus status = nodes[i]->Tick();
            if (status == TaskStatus::Failure) {
                Halt();
                return status;
            }
            isDone[i] = status == TaskStatus::Success;
        }
        if (std::find(isDone.begin(), isDone.end(), false) != isDone.end())
            return TaskStatus::Running;
        isDone.clear();
        return TaskStatus::Success;
    }
    void Halt() override {
        Group::Halt();
        isDone.clear();
    }

private:
    std::vector<bool> isDone;
};

// Runs all nodes at once until one succeeds or fails; the others are cut off and its result counts.
class Race : public Group {
public:
    using Group::Group;
    TaskStatus Tick() override {
        for (auto& node : nodes) {
            TaskStatus status = node->Tick();
            if (status == TaskStatus::Running) continue;
            Halt();
            return status;
        }
        return TaskStatus::Running;
    }
};

class Repeat : public Group {  // forever, whatever the result
public:
    using Group::Group;
    TaskStatus Tick() override {
        nodes[0]->Tick();
        return TaskStatus::Running;
    }
};

class AlwaysSucceed : public Group {
public:
    using Group::Group;
    TaskStatus Tick() override {
        return nodes[0]->Tick() == TaskStatus::Running ? TaskStatus::Running : TaskStatus::Success;
    }
};

class Leaf : public TreeNode {
public:
    explicit Leaf(std::unique_ptr<TreeTask> task) : task(std::move(task)) {}
    TaskStatus Tick() override {
        // The previous task may have disabled the tree or destroyed its object.
        if (!task->tree->IsAlive() || !task->tree->IsActiveAndEnabled()) return TaskStatus::Running;
        TaskStatus status = TaskStatus::Running;
        Guarded(task->tree, "a task", [&] {
            if (!isRunning && !task->MayStart()) return;
            if (!std::exchange(isRunning, true)) task->OnStart();
            status = task->OnUpdate();
        });
        if (status != TaskStatus::Running) Halt();
        return status;
    }
    void Halt() override {
        if (std::exchange(isRunning, false))
            Guarded(task->tree, "a task's OnEnd", [&] { task->OnEnd(); });
    }
    bool MustResume() const override { return isRunning && task->MustResume(); }
    void ForEachTask(const std::function<void(TreeTask&)>& act) override { act(*task); }

private:
    std::unique_ptr<TreeTask> task;
    bool isRunning = false;
};

class Wait : public TreeTask {
public:
    float shortest = 0, longest = 0;

private:
    void OnStart() override { left = Chance().Range(shortest, longest); }
    TaskStatus OnUpdate() override {
        if (left <= 0) return TaskStatus::Success;
        if (tree->timePasses) left -= TickInterval();
        return TaskStatus::Running;
    }
    float left = 0;
};

}  // namespace

static Nodes ReadNodes(const Json& list, ContentReader& reader) {
    Nodes nodes;
    if (list.IsList()) {
        for (const Json& item : list.Items())
            if (auto node = ReadTreeNode(item, reader)) nodes.push_back(std::move(node));
    } else if (auto node = ReadTreeNode(list, reader)) {
        nodes.push_back(std::move(node));
    }
    return nodes;
}

static std::unique_ptr<TreeNode> ReadTask(const std::string& name, const Json& fields,
                                          ContentReader& reader) {
    const ClassInfo* info = FindClass(name);
    if (!info || !info->create || !info->Is(TypeName<TreeTask>())) {
        reader.Fail(Text(fields.FileAndLine(), ": there is no task ", name));
        return nullptr;
    }
    std::unique_ptr<TreeTask> task(static_cast<TreeTask*>(info->create()));
    ReadDescribed(task.get(), fields, reader, info->name);
    return std::make_unique<Leaf>(std::move(task));
}

template <class Kind>
static std::unique_ptr<TreeNode> Make(Nodes nodes) {
    return std::make_unique<Kind>(std::move(nodes));
}

std::unique_ptr<TreeNode> ReadTreeNode(const Json& json, ContentReader& reader) {
    if (!json.IsMap() || json.Size() != 1) {
        reader.Fail(
            Text(json.FileAndLine(), ": a tree node needs exactly one key, such as {\"Wait\": 2}"));
        return nullptr;
    }
    const auto& [name, content] = json.Members().front();
    if (name == "Wait") {
        auto wait = std::make_unique<Wait>();
        wait->shortest = float(content.IsList() ? content.At(0).Number() : content.Number());
        wait->longest = float(content.IsList() ? content.At(1).Number() : content.Number());
        return std::make_unique<Leaf>(std::move(wait));
    }
    static const std::map<std::string, std::unique_ptr<TreeNode> (*)(Nodes)> groups{
        {"Sequence", Make<Sequence>},
        {"Selector", Make<Selector>},
        {"RandomSelector", Make<RandomSelector>},
        {"Parallel", Make<Parallel>},
        {"Race", Make<Race>},
        {"Repeat", Make<Repeat>},
        {"AlwaysSucceed", Make<AlwaysSucceed>},
    };
    auto group = groups.find(name);
    if (group == groups.end()) return ReadTask(name, content, reader);
    Nodes nodes = ReadNodes(content, reader);
    if (nodes.size() > 1 && (name == "Repeat" || name == "AlwaysSucceed"))
        reader.Fail(Text(content.FileAndLine(), ": ", name, " takes only one node"));
    if (!nodes.empty()) return group->second(std::move(nodes));
    reader.Fail(Text(content.FileAndLine(), ": ", name, " is empty"));
    return nullptr;
}
