#define DOCTEST_CONFIG_DISABLE  // the test headers use doctest, but a benchmark runs no tests
#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/rendering/FrameTimer.h"
#include "engine/rendering/Window.h"
#include "game/services/PopupManager.h"
#include "tests/bench/Bench.h"
#include "tests/bench/ReadyPlayer.h"

static double FramesPerSecond() {
    Window window(false);
    AdvanceFrames(10);
    FrameTimer::Start();  // waits for each frame, or the next would discard it
    window.Paint();
    double time = Milliseconds(60, [&] { window.Paint(); });
    FrameTimer::isOn = false;
    if (const char* path = std::getenv("PICTURE")) {
        window.TakeScreenshot();
        window.SaveScreenshots(path);
    }
    return 1000 / time;
}

// The menu's map with all its worlds at once; the home page shows two of them.
BENCH(draw_map_fps, "frames per second on one core") {
    StartOver();
    Scenes::Load("GalleryMap");
    AdvanceFrame();
    double result = FramesPerSecond();
    StartOver();
    return result;
}

// The hero, 40 enemies, 200 shots and some blasts in one room, 540 x 960, all of it in view.
BENCH(draw_room_fps, "frames per second on one core") {
    StartOver();
    Scenes::Load("GalleryJungle");
    AdvanceFrame();
    auto somewhere = [](float height) {
        return Vector3{Chance().Range(0.5f, 10.5f), height, Chance().Range(1.0f, 17.0f)};
    };
    for (int i = 0; i < 40; ++i)
        Create(TemplateNamed(i % 2 ? "BeetyFigure" : "PepperFigure"), somewhere(0),
               Quaternion::Euler(0, float(i * 50), 0));
    for (int i = 0; i < 200; ++i)
        Create(TemplateNamed(i % 2 ? "HeroShot" : "EnemyShot"), somewhere(0.8f));
    for (int i = 0; i < 5; ++i) Create(TemplateNamed("TNTExplodeParticles"), somewhere(0));
    double result = FramesPerSecond();
    StartOver();
    return result;
}

// The menu of an advanced player, with a page or popup open.
BENCH(draw_equipment_fps, "frames per second on one core") {
    ReadyPlayer player(5);
    AdvanceFrames(40);
    Input::PostTap("Navigation/Row/Equipment");
    AdvanceFrames(60);
    return FramesPerSecond();
}

BENCH(draw_challenges_fps, "frames per second on one core") {
    ReadyPlayer player(5);
    AdvanceFrames(40);
    PopupManager::Instance->ShowPopup("ChallengesPopup");
    AdvanceFrames(60);
    return FramesPerSecond();
}
