#include "game/settings/DynamicResolutionManager.h"

#include <doctest/doctest.h>

#include "engine/Clock.h"
#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "engine/rendering/FrameTimer.h"
#include "engine/rendering/RenderSettings.h"

// Simulates rendering after each frame. The time depends on the number of pixels.
static void Play(double seconds, double fullResolutionTime, bool isGpuBound = true) {
    for (int i = 0; i < int(seconds * 60); ++i) {
        AdvanceFrame();
        double time = fullResolutionTime * RenderSettings::detail.x * RenderSettings::detail.y;
        FrameTimer::Add({time, isGpuBound ? time : time / 3});
    }
}

TEST_CASE("Slow frames lower the horizontal resolution, and fast ones restore it") {
    StartOver();
    SetFrameRate(30);
    Scenes::NewObject("Resolution")->Add<DynamicResolutionManager>();
    auto checkWidthScale = [](float width) {
        CHECK(RenderSettings::detail.x == doctest::Approx(width));
        CHECK(RenderSettings::detail.y == 1);
    };
    Play(0.9, 0.1);
    checkWidthScale(1);  // the first second, which is always slow, doesn't count
    Play(10, 0.04);
    checkWidthScale(1);  // 25 FPS are enough if the target is 30
    SetFrameRate(60);
    Play(1, 0.04);
    checkWidthScale(0.5f);
    Play(10, 0.01);
    Play(10, 0.0199);
    checkWidthScale(1);  // 50 FPS are just fast enough
    Play(10, 0.05, false);
    checkWidthScale(1);  // the GPU isn't the cause, so fewer pixels wouldn't help
    Play(10, 0.1);
    checkWidthScale(0.5f);
    for (int i = 0; i < 3; ++i) {
        Play(0.9, 0.01);
        checkWidthScale(0.5f);  // not fast for long enough
        Play(0.3, 0.1);
    }
    Play(10, 0.01);
    checkWidthScale(1);
    Play(10, 0.1);
    DynamicResolutionManager::Instance->object->Destroy();
    AdvanceFrame();
    checkWidthScale(1);
    CHECK_FALSE(FrameTimer::isOn);
    StartOver();
}
