#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Joystick.h"
#include "engine/canvas/Slider.h"
#include "engine/rendering/RenderSettings.h"
#include "tests/game/Room.h"
#include "tests/game/backend/TestSession.h"

static void Tap(const std::string& path) {
    Input::PostTap(path);
    AdvanceFrames(3);
}
static void OpenSettings() {
    Tap("GameHUD/PauseButton");
    Tap("PauseScreen/Elements/Window/Buttons/Settings");
}
static float StickOpacity() {
    return Scenes::Find("GameHUD")->FindChild("Joystick")->Get<CanvasGroup>()->opacity;
}

TEST_CASE("Settings changed during a pause apply at once, and in the next run") {
    TestSession session;
    {
        Room room;
        OpenSettings();
        struct {
            int fps;
            bool hasEffects;
        } steps[] = {{60, true}, {30, true}, {30, false}, {30, false}, {60, true}};
        for (auto& [fps, hasEffects] : steps) {
            Tap("PauseSettings/Window/Graphics/Quality");
            CHECK(FrameRate() == fps);
            CHECK(RenderSettings::Current().effects.adjustments.isOn == hasEffects);
        }
        SceneObject* slider = Scenes::Find("PauseSettings")->FindChild("Window/Joystick/Slider");
        slider->Get<Slider>()->SetValue(0.25f);
        AdvanceFrame();
        CHECK(StickOpacity() == 0.25f);
        Tap("PauseSettings/Window/Back");
    }
    {
        Room room;
        CHECK(StickOpacity() == 0.25f);
        OpenSettings();
        Tap("PauseSettings/Window/Joystick/Switch");
        CHECK(StickOpacity() == 0);
    }
    Room room;
    CHECK(StickOpacity() == 0);
}
