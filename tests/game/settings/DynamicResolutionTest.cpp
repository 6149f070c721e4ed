#include "game/settings/DynamicResolutionManager.h"

#include <doctest/doctest.h>

#include "engine/Clock.h"
#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "engine/picture/PictureTimer.h"
#include "engine/picture/RenderSettings.h"

// Paints a picture after each frame. The card's part of it goes with the pixels.
static void Play(double seconds, double wholePicture, bool isCardSlow = true) {
    for (int i = 0; i < int(seconds * 60); ++i) {
        AdvanceFrame();
        double time = wholePicture * RenderSettings::detail.x * RenderSettings::detail.y;
        PictureTimer::Add({time, isCardSlow ? time : time / 3});
    }
}

TEST_CASE("A picture that takes too long loses columns, and gets them back") {
    StartOver();
    SetPictureRate(30);
    Scenes::NewObject("Resolution")->Add<DynamicResolutionManager>();
    auto isPaintedBy = [](float width) {
        CHECK(RenderSettings::detail.x == doctest::Approx(width));
        CHECK(RenderSettings::detail.y == 1);
    };
    Play(0.9, 0.1);
    isPaintedBy(1);  // a scene that begins is slow
    Play(10, 0.04);
    isPaintedBy(1);  // 25 pictures are enough where 30 are asked for
    SetPictureRate(60);
    Play(1, 0.04);
    isPaintedBy(0.5f);
    Play(10, 0.01);
    Play(10, 0.0199);
    isPaintedBy(1);  // hardly too slow
    Play(10, 0.05, false);
    isPaintedBy(1);  // fewer pixels would not help
    Play(10, 0.1);
    isPaintedBy(0.5f);
    for (int i = 0; i < 3; ++i) {
        Play(0.9, 0.01);
        isPaintedBy(0.5f);  // not for long enough
        Play(0.3, 0.1);
    }
    Play(10, 0.01);
    isPaintedBy(1);
    Play(10, 0.1);
    DynamicResolutionManager::Instance->object->Destroy();
    AdvanceFrame();
    isPaintedBy(1);
    CHECK_FALSE(PictureTimer::isOn);
    StartOver();
}
