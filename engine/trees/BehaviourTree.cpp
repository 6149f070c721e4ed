#include "engine/trees/BehaviourTree.h"

#include "engine/Content.h"
#include "engine/Steps.h"
#include "engine/trees/TreeNode.h"

DESCRIBE(BehaviourTree, Component, file)
DESCRIBE(TreeTask, void)

static std::vector<BehaviourTree*> trees;  // the enabled ones, in the order they were enabled

float TreeTask::TickInterval() {
    return BehaviourTree::TickInterval();
}
float BehaviourTree::TickInterval() {
    return FrameTime();
}

BehaviourTree::BehaviourTree() = default;
BehaviourTree::~BehaviourTree() = default;

// Reads {"variables": {"Distance": 2, "Spot": [5, 0, 0]}, "root": {"Sequence": [...]}}.
static std::unique_ptr<TreeNode> ReadTree(const std::string& name,
                                          std::map<std::string, Vector3>& variables,
                                          ContentReader& reader) {
    const Json* file = Content::Read("trees", name);
    if (!file) return nullptr;
    for (const JsonMember& member : file->Members())
        if (member.key != "variables" && member.key != "root")
            reader.Fail(Text(member.value.FileAndLine(), ": unknown key in a tree: ", member.key));
    for (const JsonMember& variable : (*file)["variables"].Members())
        if (variable.value.IsList())
            ReadField(variables[variable.key], variable.value, reader);
        else
            variables[variable.key] = {float(variable.value.Number()), 0, 0};
    return ReadTreeNode((*file)["root"], reader);
}

static const bool isChecked = Content::AddCheck([](ContentReport& report) {
    for (const std::string& name : Content::Names("trees")) {
        ContentReader reader;
        std::map<std::string, Vector3> variables;
        ReadTree(name, variables, reader);
        report.errors.insert(report.errors.end(), reader.errors.begin(), reader.errors.end());
    }
});

void BehaviourTree::CheckContent(ContentReport& report) const {
    report.Check(Content::FindFile("trees", file) != nullptr,
                 Text("there is no tree \"", file, "\""));
}

void BehaviourTree::OnCreate() {
    ContentReader reader;
    root = ReadTree(file, variables, reader);
    reader.LogErrors();
    if (!root) return;
    root->ForEachTask([this](TreeTask& task) {
        task.tree = this;
        task.object = object;
    });
}

Vector3 BehaviourTree::Find(const std::string& variable) const {
    auto found = variables.find(variable);
    return found != variables.end() ? found->second : Vector3{};
}

void BehaviourTree::OnEnable() {
    trees.push_back(this);
    if (!std::exchange(isSuspended, false) && root)
        root->ForEachTask(
            [this](TreeTask& task) { Guarded(this, "a task's OnAwake", [&] { task.OnAwake(); }); });
}

void BehaviourTree::OnDisable() {
    std::erase(trees, this);
    if (!isTicking) Halt();  // during a tick, the current task first finishes its update
}

void BehaviourTree::Halt() {
    isSuspended = root && IsAlive() && root->MustResume();
    if (root && !isSuspended) root->Halt();
}

void BehaviourTree::EndAll() {
    if (!root) return;
    root->Halt();
    isSuspended = false;
    root->ForEachTask(
        [this](TreeTask& task) { Guarded(this, "a task's OnEnd", [&] { task.OnEnd(); }); });
}

void BehaviourTree::OnDestroy() {
    if (root) root->Halt();
}

void BehaviourTree::TickAll() {
    if (TickInterval() <= 0) return;
    for (BehaviourTree* tree : std::vector<BehaviourTree*>(trees))
        if (tree->IsAlive() && tree->IsActiveAndEnabled() && tree->HasStarted()) tree->Tick();
}

void BehaviourTree::Tick() {
    if (!root) return;
    isTicking = true;
    root->Tick();
    isTicking = false;
    if (!IsActiveAndEnabled()) Halt();
}
