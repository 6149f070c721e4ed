#include "game/settings/GraphicsSettings.h"

#include "engine/Input.h"
#include "engine/canvas/DropDown.h"
#include "engine/canvas/Label.h"
#include "game/services/PageTrial.h"
#include "tests/game/backend/TestSession.h"

static void StartAnew() {
    Preferences::Save();
    StartOver();
    Preferences::Reload();
    GraphicsSettings::Apply();
}

TEST_CASE("The graphics quality survives a restart, and invalid values are corrected") {
    TestSession session;
    struct {
        int stored;
        GraphicsQuality quality;
        int shadowSize;
    } cases[] = {{0, GraphicsQuality::Ultra, 2048},  {3, GraphicsQuality::Low, 512},
                 {4, GraphicsQuality::VeryLow, 0},   {5, GraphicsQuality::Custom, 512},
                 {77, GraphicsQuality::Custom, 512}, {-3, GraphicsQuality::Ultra, 2048}};
    for (auto& [stored, quality, shadowSize] : cases) {
        CAPTURE(stored);
        Preferences::SetInt("BenchmarkQuality", 1);
        Preferences::SetInt("Quality", stored);
        StartAnew();
        CHECK(GameSettings::SelectedGraphicsQuality == quality);
        CHECK(RenderSettings::quality.shadowSize == shadowSize);
    }
}

TEST_CASE("The player can customise each part of the graphics quality, and the result is kept") {
    TestSession session;
    PageTrial::Start("SettingsScreen");
    for (int i = 0; i < 300 && Scenes::ActiveName() != "PageTrial"; ++i) AdvanceFrame();
    AdvanceFrames(60);
    SceneObject* page = Scenes::Find("SettingsScreen");
    auto choose = [&](const char* path, int value) {
        page->FindChild(path)->Get<DropDown>()->SetValue(value);
        AdvanceFrames(2);
    };
    choose("Graphics/Quality", 2);
    CHECK_FALSE(page->FindChild("Custom")->IsActive());
    choose("Graphics/Quality", 5);
    CHECK(page->FindChild("Custom")->IsActive());
    CHECK(RenderSettings::quality.shadowSize == 1024);  // as before, until the player changes it
    choose("Custom/Resolution/Choice", 4);
    choose("Custom/Shadows/Choice", 0);
    for (const char* button : {"FrameRate", "Effects"}) {
        Input::PostTap(std::string("SettingsScreen/Custom/") + button + "/Choice");
        AdvanceFrames(2);
    }
    CHECK(page->FindChild("Custom/FrameRate/Choice/Text")->Get<Label>()->GetText() == "30");
    CHECK(page->FindChild("Custom/Effects/Choice/Text")->Get<Label>()->GetText() == "Off");
    StartAnew();
    CHECK(RenderSettings::quality.resolution == 0.6f);
    CHECK(RenderSettings::quality.shadowSize == 2048);
    CHECK(GameSettings::Fps == 30);
    CHECK_FALSE(GraphicsSettings::HasEffects());
}
