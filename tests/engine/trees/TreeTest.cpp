#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "engine/trees/BehaviourTree.h"
#include "engine/trees/TreeTask.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"

static std::string trace;  // what the tasks did; "|" ends a frame

// Runs for some ticks, then succeeds or fails as configured. `onUpdate` may disable the tree,
// destroy the object or throw. A task named a is recorded as "(a)" when it wakes, "a<" when it
// starts, "a" in each update and ">" when it ends.
class Deed : public TreeTask {
public:
    std::string name;
    int ticks = 0;
    bool fails = false;
    bool holds = false;
    std::string onUpdate;
    int left = 0;

    void OnAwake() override { trace += "(" + name + ")"; }
    void OnStart() override {
        left = ticks;
        trace += name + "<";
    }
    TaskStatus OnUpdate() override {
        trace += name;
        if (onUpdate == "off") tree->SetEnabled(false);
        if (onUpdate == "destroy") object->Destroy();
        if (onUpdate == "throw") throw std::runtime_error("a torn muscle");
        if (left-- > 0) return TaskStatus::Running;
        return fails ? TaskStatus::Failure : TaskStatus::Success;
    }
    void OnEnd() override { trace += ">"; }
    bool MustResume() const override { return holds; }
};
DESCRIBE(Deed, TreeTask, name, ticks, fails, holds, onUpdate)

namespace {
struct Grove {
    Grove() {
        StartOver();
        Content::SetFolder(TestFolder() + "/trees");
    }
    ~Grove() {
        StartOver();
        Content::SetFolder("");
    }
    BehaviourTree* Plant(const std::string& root) {
        StartOver();
        trace.clear();
        WriteFile(Content::Folder() + "/trees/Test.json",
                  R"({"variables": {"Distance": 2.5, "Spot": [1, 2, 3]}, "root": )" + root + "}");
        Content::Reload();
        WriteFile(Content::Folder() + "/templates/Walker.json",
                  R"({"components": {"BehaviourTree": {"file": "Test"}}})");
        return Create(TemplateNamed<BehaviourTree>("Walker"));
    }
    std::string Run(int frames) {
        for (int i = 0; i < frames; ++i) {
            AdvanceFrame();
            trace += "|";
        }
        return std::exchange(trace, {});
    }
};
}  // namespace

TEST_CASE_FIXTURE(Grove, "Each kind of node passes control on as it should") {
    const std::string a = R"({"Deed": {"name": "a", "ticks": 1}})",
                      b = R"({"Deed": {"name": "b"}})",
                      c = R"({"Deed": {"name": "c", "ticks": 9}})",
                      f = R"({"Deed": {"name": "f", "fails": true}})";
    struct {
        std::string root, trace;
    } const cases[] = {
        {R"({"Sequence": [)" + a + "," + b + "]}", "(a)(b)a<a|a>|b<b>|a<a|"},
        {R"({"Sequence": [)" + f + "," + b + "]}", "(f)(b)f<f>|f<f>|f<f>|f<f>|"},
        {R"({"Selector": [)" + f + "," + b + "]}", "(f)(b)f<f>b<b>|f<f>b<b>|f<f>b<b>|f<f>b<b>|"},
        {R"({"Selector": [)" + a + "," + b + "]}", "(a)(b)a<a|a>|a<a|a>|"},
        {R"({"Sequence": [{"AlwaysSucceed": )" + f + "}," + b + "]}", "(f)(b)f<f>|b<b>|f<f>|b<b>|"},
        {R"({"Parallel": [)" + a + "," + b + "]}", "(a)(b)a<ab<b>|a>|a<ab<b>|a>|"},
        {R"({"Parallel": [)" + a + "," + f + "]}", "(a)(f)a<af<f>>|a<af<f>>|a<af<f>>|a<af<f>>|"},
        {R"({"Race": [)" + c + "," + a + "]}", "(c)(a)c<ca<a|ca>>|c<ca<a|ca>>|"},
        {R"({"Race": [)" + a + "," + f + "]}", "(a)(f)a<af<f>>|a<af<f>>|a<af<f>>|a<af<f>>|"},
        {R"({"Sequence": [{"Repeat": )" + b + "}," + a + "]}", "(b)(a)b<b>|b<b>|b<b>|b<b>|"},
        {R"({"Sequence": [{"Wait": 0.03},)" + b + "]}", "(b)|||b<b>|"},
    };
    for (auto& tree : cases) {
        Plant(tree.root);
        CHECK(Run(4) == tree.trace);
    }
}

TEST_CASE_FIXTURE(Grove, "Disabling a tree ends its current task, unless that task can't restart") {
    BehaviourTree* tree = Plant(R"({"Deed": {"name": "a", "ticks": 9}})");
    Run(1);
    tree->SetEnabled(false);
    CHECK(Run(1) == ">|");
    tree->SetEnabled(true);
    tree->SetEnabled(true);
    CHECK(Run(1) == "(a)a<a|");

    tree = Plant(R"({"Deed": {"name": "h", "ticks": 9, "holds": true}})");
    Run(1);
    tree->SetEnabled(false);
    CHECK(Run(1) == "|");
    tree->SetEnabled(true);
    CHECK(Run(1) == "h|");
    tree->SetEnabled(false);
    tree->EndAll();
    CHECK(Run(1) == ">>|");
    tree->SetEnabled(true);
    CHECK(Run(1) == "(h)h<h|");
    tree->SetEnabled(false);
    tree->object->Destroy();
    CHECK(Run(1) == ">|");
}

TEST_CASE_FIXTURE(Grove, "A task may disable its own tree or destroy its own object") {
    Plant(R"({"Sequence": [{"Deed": {"name": "a", "ticks": 9, "onUpdate": "off"}}]})");
    CHECK(Run(2) == "(a)a<a>||");
    Plant(R"({"Sequence": [{"Deed": {"name": "a", "ticks": 9, "onUpdate": "destroy"}}]})");
    CHECK(Run(2) == "(a)a<a>||");
    for (const char* group : {"Selector", "Parallel", "Race"}) {
        for (const char* end : {"off", "destroy"}) {
            Plant(Text(R"({")", group, R"(": [{"Deed": {"name": "a", "fails": true, "onUpdate": ")",
                       end, R"("}}, {"Deed": {"name": "b"}}]})"));
            CHECK(Run(2) == "(a)(b)a<a>||");  // nothing else runs after that
        }
    }
}

TEST_CASE_FIXTURE(Grove, "An exception in one task doesn't keep the others from running") {
    TestLog log;
    Plant(
        R"({"Parallel": [{"Deed": {"name": "a", "onUpdate": "throw"}}, {"Deed": {"name": "b", "ticks": 9}}]})");
    CHECK(Run(2) == "(a)(b)a<ab<b|ab|");
    CHECK(log.Has("a torn muscle"));
}

TEST_CASE_FIXTURE(Grove,
                  "Trees pause with game time, hold variables and report mistakes in their files") {
    BehaviourTree* tree = Plant(R"({"Deed": {"name": "a", "ticks": 9}})");
    CHECK(tree->GetVariable("Distance") == 2.5f);
    CHECK(tree->GetVector("Spot") == Vector3{1, 2, 3});
    SetTimeScale(0);
    CHECK(Run(2) == "(a)||");
    SetTimeScale(1);
    TestLog log;
    Plant(R"({"Sequence": [{"Dead": {}}, {"Deed": {"nane": "a"}}]})");
    CHECK(log.Has("Test.json:1: there is no task Dead"));
    CHECK(log.Has("Test.json:1: Deed has no field nane"));
}
