#include <doctest/doctest.h>

#include <regex>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/rendering/Figure.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"

static std::string calls;

class Dancer : public Component {
public:
    std::string onStep;
    Vector3 moved;
    bool takesMotion = false;

    void Step(int number) {
        if (!HasStarted()) calls += "too early";
        calls += std::to_string(number);
        if (onStep == "destroy") object->Destroy();
        if (onStep == "off") object->Get<Animator>()->SetEnabled(false);
        if (onStep == "throw") throw std::runtime_error("a twisted ankle");
        if (onStep == "leave") object->Get<Animator>()->Play("Idle");
    }
    void Land() { calls += "L"; }

private:
    bool OnRootMotion(const Vector3& motion) override {
        moved += motion;
        return takesMotion;
    }
};
DESCRIBE(Dancer, Component, Step, Land)

class Humming : public StateBehaviour {
    void OnEnter(Animator&) override { calls += "<"; }
    void OnExit(Animator&) override { calls += ">"; }
};
DESCRIBE(Humming, StateBehaviour)

class Choreographer : public Component {
    void OnFrame() override {
        if (!std::exchange(hasCalled, true))
            Create(TemplateNamed<Animator>("Figure"))->SetBool("Run", true);
    }
    bool hasCalled = false;
};

static const char* const dance = R"({
    "parameters": {"Run": false, "Jump": "trigger", "Pace": 1},
    "states": {
        "Idle": {"to": [{"state": "Run", "when": "Run"}, {"state": "Jump", "when": "Jump", "blend": 0.1}]},
        "Run": {"clip": "Run", "loop": true, "speedBy": "Pace", "behaviours": {"Humming": {}},
                "to": [{"state": "Idle", "when": ["!Run"]}]},
        "Jump": {"clip": "Jump", "to": [{"state": "Idle", "after": 1}]},
        "Dash": {"clip": "Run"}
    },
    "clips": {
        "Run": {"length": 0.5, "motion": [0, 0, 3], "events": [[0, "Step", 1], [0.25, "Step", 2]],
                "parts": {"Leg": {"position": [[0, [0, 0, 0]], [0.25, [0, 1, 0], "linear"], [0.5, [0, 0, 0]]]}}},
        "Jump": {"length": 0.2, "events": [[0.2, "Land"]], "parts": {"Leg": {"opacity": [[0, 1], [0.2, 0]], "active": true}, "Flash": {"opacity": [[0, 1]]}}}
    }
})";

namespace {
struct Stage {
    Stage() {
        StartOver();
        Content::SetFolder(TestFolder() + "/dance");
        WriteFile(Content::Folder() + "/animators/Dance.json", dance);
        WriteFile(Content::Folder() + "/templates/Figure.json",
                  R"({"components": {"Animator": {"file": "Dance"}, "Dancer": {}},
                     "children": {"Body": {"children": {"Leg": {"position": [1, 0, 0], "components": {"CanvasGroup": {}}}}},
                                  "Flash": {"components": {"Image": {"color": "#FFFFFF00"}}}}})");
        Content::Reload();
        calls.clear();
        animator = Create(TemplateNamed<Animator>("Figure"));
        dancer = animator->object->Get<Dancer>();
        leg = animator->object->FindChild("Body/Leg");
    }
    ~Stage() {
        StartOver();
        Content::SetFolder("");
    }
    std::string Run(int frames) {
        AdvanceFrames(frames);
        return std::exchange(calls, {});
    }
    Animator* animator;
    Dancer* dancer;
    SceneObject* leg;
};
}  // namespace

TEST_CASE_FIXTURE(Stage, "Clip events are raised once per loop and in order, at any speed") {
    animator->SetBool("Run", true);
    CHECK(Run(1) == "<1");
    CHECK(Run(14) == "2");
    CHECK(Run(15) == "1");
    animator->SetFloat("Pace", 100);  // more than three loops per frame
    CHECK(Run(1) == "212121");
    animator->SetFloat("Pace", 1e9f);  // another player's game may send such a value
    CHECK(Run(1).size() <= 20);
    animator->speed = 0;
    CHECK(Run(5) == "");
}

TEST_CASE_FIXTURE(Stage,
                  "A clip that doesn't loop raises its events and moves the figure only once") {
    for (float speed : {1.0f, 100.0f}) {
        animator->object->SetPosition({});
        animator->speed = speed;
        animator->Play("Dash");
        CHECK(Run(60) == "12");
        CHECK(animator->object->Position().z == doctest::Approx(1.5));
    }
}

TEST_CASE_FIXTURE(Stage,
                  "Clips move parts relative to their rest pose, and carry the figure along") {
    animator->SetBool("Run", true);
    AdvanceFrames(15);
    CHECK(leg->LocalPosition().x == 1);
    CHECK(leg->LocalPosition().y == doctest::Approx(1).epsilon(0.001));
    CHECK(animator->object->Position().z == doctest::Approx(0.75));
    dancer->takesMotion = true;
    AdvanceFrames(20);
    CHECK(animator->object->Position().z == doctest::Approx(0.75));
    CHECK(dancer->moved.z == doctest::Approx(1.75));
    animator->SetBool("Run", false);
    AdvanceFrame();
    CHECK(leg->LocalPosition() == Vector3{1, 0, 0});
}

TEST_CASE_FIXTURE(Stage,
                  "A trigger waits for a state that uses it, and opacity ends at exactly 0") {
    animator->SetBool("Run", true);
    Run(1);
    animator->SetTrigger("Jump");
    animator->SetTrigger("Unknown");
    Run(10);
    CHECK(animator->State() == "Run");
    animator->SetBool("Run", false);
    AdvanceFrames(2);
    CHECK(animator->State() == "Jump");
    CHECK_FALSE(animator->GetBool("Jump"));
    CHECK(Run(12) == ">L");
    CHECK(leg->Get<CanvasGroup>()->opacity == 0);
    auto* flash = animator->object->FindChild("Flash")->Get<Image>();
    CHECK(flash->color.a == 1);
    AdvanceFrames(2);
    CHECK(flash->color.a == 0);
    CHECK(animator->State() == "Idle");
    CHECK(leg->Get<CanvasGroup>()->opacity == 1);
}

TEST_CASE_FIXTURE(Stage, "An event can end the animation that raised it") {
    animator->SetFloat("Pace", 100);
    animator->SetBool("Run", true);
    SUBCASE("by destroying the object") {
        dancer->onStep = "destroy";
        CHECK(Run(2) == "<1");
    }
    SUBCASE("by disabling the animator") {
        dancer->onStep = "off";
        CHECK(Run(2) == "<1");
    }
    SUBCASE("but not by throwing an exception") {
        TestLog log;
        dancer->onStep = "throw";
        animator->SetFloat("Pace", 30);  // one loop per frame
        CHECK(Run(2) == "<12121");
        CHECK(log.Has("a twisted ankle"));
    }
    SUBCASE("by leaving the state") {
        dancer->onStep = "leave";
        CHECK(Run(1) == "<1>");
    }
}

TEST_CASE_FIXTURE(Stage, "An animator created during a frame starts in the next one") {
    Scenes::NewObject("caller")->Add<Choreographer>();
    CHECK(Run(1) == "");
    CHECK(Run(1) == "<1");
}

TEST_CASE_FIXTURE(Stage,
                  "Hiding a figure resets its animator; disabling the animator only pauses it") {
    animator->SetBool("Run", true);
    AdvanceFrames(5);
    animator->SetEnabled(false);
    animator->SetEnabled(true);
    CHECK(animator->State() == "Run");
    animator->object->SetActive(false);
    animator->object->SetActive(true);
    CHECK(animator->State() == "Idle");
    CHECK_FALSE(animator->GetBool("Run"));
}

TEST_CASE_FIXTURE(Stage, "Animators share clips by name and only define the differences") {
    WriteFile(Content::Folder() + "/clips/Bow.json", R"({"length": 0.5, "parts": {
        "Figure": {"rotation": [90, 0, 0]}, "Leg": {"position": [0, 1, 0]}}})");
    WriteFile(Content::Folder() + "/animators/Polite.json", R"({
        "states": {"Bow": {"clip": "Bow"}, "Deep": {"clip": "Deep"}},
        "clips": {"Deep": {"base": "Bow", "events": [[0.1, "Land"]], "parts": {"Leg": {"position": [0, 2, 0]}}}}})");
    WriteFile(Content::Folder() + "/templates/Polite.json",
              R"({"components": {"Animator": {"file": "Polite"}, "Dancer": {}, "Figure": {}},
                 "children": {"Leg": {}}})");
    Content::Reload();
    auto* polite = Create(TemplateNamed<Animator>("Polite"));
    SceneObject* own = polite->object->FindChild("Leg");
    Run(2);
    CHECK(own->LocalPosition() == Vector3{0, 1, 0});
    // The figure is drawn bowing, but its object doesn't rotate.
    CHECK(polite->object->Get<Figure>()->pose.rotation == Quaternion::Euler(90, 0, 0));
    CHECK(polite->object->Rotation() == Quaternion());
    polite->Play("Deep");
    CHECK(Run(20) == "L");
    CHECK(own->LocalPosition() == Vector3{0, 2, 0});
}

TEST_CASE_FIXTURE(Stage,
                  "An animator with mistakes in its file doesn't move, and logs the reason") {
    std::string file = dance;
    file.replace(file.find("\"parameters\""), 12, "\"base\": \"\", \"parametres\"");
    for (std::string_view broken :
         {std::string_view(file), std::string_view(R"({"states": {}})")}) {
        WriteFile(Content::Folder() + "/animators/Dance.json", broken);
        Content::Reload();
        TestLog log;
        auto* figure = Create(TemplateNamed<Animator>("Figure"));
        figure->SetBool("Run", true);
        Run(3);
        CHECK(log.Has("Dance.json"));
    }
}

TEST_CASE_FIXTURE(Stage, "A clip event that no component can handle is reported") {
    auto countErrors = [](const char* clips, const char* components) {
        std::string file = std::regex_replace(dance, std::regex("\"Land\""), clips);
        WriteFile(Content::Folder() + "/animators/Dance.json", file);
        WriteFile(Content::Folder() + "/templates/Figure.json",
                  Text(R"({"components": {"Animator": {"file": "Dance"})", components, "}}"));
        Content::Reload();
        return Content::CheckAll().errors.size();
    };
    CHECK(countErrors("\"Land\"", R"(, "Dancer": {})") == 0);
    CHECK(countErrors("\"Lnad\"", R"(, "Dancer": {})") == 1);
    CHECK(countErrors("\"Land\"", "") == 0);  // a figure without logic, for display only
    CHECK(countErrors("\"Lnad\"", "") == 1);
}
