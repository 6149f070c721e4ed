#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "game/services/MonoAwakeSingleton.h"
#include "game/services/StringBuffers.h"
#include "game/services/Timer.h"
#include "game/services/Utility.h"

namespace {
struct Panel : MonoAwakeSingleton<Panel> {};
struct Keeper : MonoAwakeSingletonDontDestroy<Keeper> {};
}  // namespace

TEST_CASE("The first instance of a singleton component stays, and later ones are removed") {
    StartOver();
    CHECK_FALSE(Panel::Instance);
    Panel* first = Scenes::NewObject("first")->Add<Panel>();
    SceneObject* second = Scenes::NewObject("second");
    second->Add<Panel>();
    CHECK(Panel::Instance == first);
    CHECK_FALSE(second->IsAlive());
    first->object->Destroy();
    CHECK_FALSE(Panel::Instance);
    Panel* third = Scenes::NewObject("third")->Add<Panel>();
    CHECK(Panel::Instance == third);
    CHECK(Scenes::NewObject("kept")->Add<Keeper>()->object->IsKept());
    StartOver();
}

TEST_CASE("A countdown loses no time when it passes full minutes, hours or days") {
    StartOver();
    struct {
        float days, hours, minutes, seconds;
    } const cases[] = {{0, 0, 1, 0}, {0, 1, 0, 0}, {0, 1, 1, 0}, {1, 0, 0, 0}};
    for (auto& start : cases) {
        Timer timer(start.days, start.hours, start.minutes, start.seconds);
        float total = ((start.days * 24 + start.hours) * 60 + start.minutes) * 60 + start.seconds;
        int frames = 0;
        for (; !timer.IsFinished && frames < 100000 * 60; ++frames) timer.Tick();
        CHECK(std::abs(float(frames) / 60 - total) < total * 0.001f + 0.1f);
    }
}

TEST_CASE("Delayed calls are dropped with their host, and frames are counted from the call") {
    StartOver();
    Panel* host = Scenes::NewObject("host")->Add<Panel>();
    std::string called;
    Utility::DelayByFrames([&] { called += "0"; }, 0, host);
    CHECK(called == "0");
    Utility::DelayByFrames([&] { called += "3"; }, 3, host);
    Utility::Delay([&] { called += "d"; }, 0, host);
    Utility::Delay([&] { called += "never"; }, 1, host);
    AdvanceFrames(2);
    CHECK(called == "0d");
    AdvanceFrame();
    CHECK(called == "0d3");
    host->object->Destroy();
    AdvanceFrames(70);
    CHECK(called == "0d3");
}

TEST_CASE("The clean-up for a restart spares only objects whose names match exactly") {
    StartOver();
    for (const char* name : {"PoolManager", "PoolManager2", "IAPManager", "hero"})
        Scenes::NewObject(name)->KeepAcrossScenes();
    Scenes::NewObject("copy", Scenes::Find("PoolManager"));
    Utility::ClearDontDestroyOnLoad();
    AdvanceFrame();
    CHECK(Scenes::AllObjects().size() == 2);
    CHECK(Scenes::Find("PoolManager")->Children().empty());
    StartOver();
}

TEST_CASE("Number texts also work beyond the end of their tables") {
    StringBuffers* texts = StringBuffers::Instance();
    CHECK(texts->Buffer20000[65] == "01 : 05");
    CHECK(texts->Buffer20000[19999] == "333 : 19");
    CHECK(texts->Buffer50000[50001] == "50001");
    CHECK(texts->TimeBuffer1000[0] == "Time: 0");
}
