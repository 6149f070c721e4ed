#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/Routines.h"
#include "engine/StartOver.h"
#include "tests/TestLog.h"

class Stumbler : public Component {
public:
    int steps = 0;
    void Stumble() {
        ++steps;
        throw std::runtime_error("stumbled");
    }
};
DESCRIBE(Stumbler, Component, Stumble)

namespace {
struct Host : Component {
    std::string said;

    Routine Say(std::string word, float pause) {
        said += word;
        co_await Seconds(pause);
        said += word;
    }
    Routine Both() {
        co_await Say("a", 0);
        co_await Say("b", 0.1f);
        said += "!";
    }
    Routine Fails() {
        co_await NextFrame();
        throw std::runtime_error("lost the thread");
    }
    Routine CatchesFailure() {
        bool isCaught = false;
        try {
            co_await Fails();
        } catch (const std::runtime_error&) {
            isCaught = true;
        }
        if (isCaught) said += "caught";
    }
    Routine Destroys(std::shared_ptr<int> held) {
        co_await NextFrame();
        object->Destroy();
        said += "last words";
        *held = 1;
        co_await NextFrame();
        *held = 2;
    }
    Routine Hides() {
        object->SetActive(false);
        said += "hidden";
        co_await NextFrame();
        said += "never";
    }
    Routine Waits(Ref<Host> other) {
        co_await Until([other] { return other->said == "go"; });
        said += "gone";
    }
    Routine Counts() {
        for (int i = 0; i < 100000; ++i) co_await Nothing();
        said += "done";
    }
    Routine Nothing() { co_return; }
};

struct Stage {
    Stage() {
        StartOver();
        host = Scenes::NewObject("host")->Add<Host>();
    }
    ~Stage() { StartOver(); }
    Host* host;
};
}  // namespace

TEST_CASE_FIXTURE(
    Stage, "A routine runs to its first wait at once; a wait of no time ends in the next frame") {
    host->StartRoutine(host->Both());
    CHECK(host->said == "a");
    AdvanceFrame();
    CHECK(host->said == "aab");
    AdvanceFrames(5);
    CHECK(host->said == "aab");
    AdvanceFrame();
    CHECK(host->said == "aabb!");
    CHECK(Routines::Count() == 0);
}

TEST_CASE_FIXTURE(
    Stage, "A wait of one second lasts sixty frames, not counting those while time is stopped") {
    host->StartRoutine(host->Say("x", 1));
    AdvanceFrames(59);
    SetTimeScale(0);
    AdvanceFrames(100);
    CHECK(host->said == "x");
    SetTimeScale(1);
    AdvanceFrame();
    CHECK(host->said == "xx");
}

TEST_CASE_FIXTURE(Stage, "A hundred thousand routines that end at once don't overflow the stack") {
    host->StartRoutine(host->Counts());
    CHECK(host->said == "done");
}

TEST_CASE_FIXTURE(
    Stage, "A routine that destroys its own object finishes its step and frees what it held") {
    auto held = std::make_shared<int>(0);
    host->StartRoutine(host->Destroys(held));
    AdvanceFrame();
    CHECK(*held == 1);
    CHECK(held.use_count() == 1);
    AdvanceFrames(3);
    CHECK(*held == 1);
}

TEST_CASE_FIXTURE(Stage, "Hiding an object ends its routines after the current step") {
    host->StartRoutine(host->Hides());
    AdvanceFrames(3);
    CHECK(host->said == "hidden");
    CHECK(Routines::Count() == 0);
    TestLog log;
    host->StartRoutine(host->Say("x", 0));
    CHECK(host->said == "hidden");
    CHECK(log.Has("not active"));
}

TEST_CASE_FIXTURE(Stage, "Exceptions reach the routine that waits, or else the log") {
    host->StartRoutine(host->CatchesFailure());
    AdvanceFrame();
    CHECK(host->said == "caught");
    TestLog log;
    host->StartRoutine(host->Fails());
    AdvanceFrame();
    CHECK(log.Has("lost the thread"));
    Stumbler* stumbler = host->object->Add<Stumbler>();
    stumbler->CallLater("Stumble", 0, 0.05f);  // repeats in spite of the exceptions
    AdvanceFrames(7);
    CHECK(stumbler->steps == 3);
    CHECK(log.Has("stumbled"));
}

TEST_CASE_FIXTURE(
    Stage, "A condition is checked each frame, and reading a destroyed object ends its routine") {
    Host* other = Scenes::NewObject("other")->Add<Host>();
    host->StartRoutine(host->Waits(other));
    AdvanceFrames(2);
    other->said = "go";
    AdvanceFrame();
    CHECK(host->said == "gone");
    other->said.clear();
    host->StartRoutine(host->Waits(other));
    other->object->Destroy();
    TestLog log;
    AdvanceFrames(3);
    CHECK(Routines::Count() == 0);
    CHECK(log.Has("null Ref"));
}

TEST_CASE_FIXTURE(Stage, "A routine can be stopped by its handle") {
    RoutineHandle handle = host->StartRoutine(host->Say("x", 0));
    host->StopRoutine(handle);
    AdvanceFrames(2);
    CHECK(host->said == "x");
}
