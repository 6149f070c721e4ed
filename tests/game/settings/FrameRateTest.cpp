#include <doctest/doctest.h>

#include "engine/Preferences.h"
#include "engine/rendering/FrameTimer.h"
#include "game/GameSettings.h"
#include "game/platform/FirebaseInit.h"
#include "game/settings/FrameRates.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"
#include "standins/device/LocalServices.h"
#include "tests/game/Room.h"

namespace {
struct FrameRateEvents : LocalAnalytics {
    FrameRateEvents() { AnalyticsService::Instance = this; }
    ~FrameRateEvents() { AnalyticsService::Instance = nullptr; }
    void Send(const std::string& name, const Json& parameters) override {
        if (name.starts_with("fps_"))
            reported.push_back(Text(name, " ", parameters["average_fps"].Int()));
    }
    std::vector<std::string> reported;
};
}  // namespace

TEST_CASE(
    "The frame rate of fights is reported once, after the first chapter, and only with a window") {
    for (bool hasWindow : {false, true}) {
        Room room({TemplateNamed("Slime")});
        FrameRateEvents analytics;
        Preferences::Remove("FPSLoggedToAnalytics");
        FirebaseInit::FirebaseInitialized = true;
        GameSettings::Fps = 30;
        SceneControl::LevelsToLoad.resize(2);
        SceneControl::LevelsToLoad[1].IsFinalLevel = true;
        SceneControl::CurrentScene = 2;
        Scenes::NewObject("Counter")->Add<FPSCounter>();
        FrameTimer::lastInterval = 0.0401;
        auto play = [&] {
            for (int i = 0; i < 30; ++i) {
                FrameTimer::shown += hasWindow;
                AdvanceFrame();
            }
        };
        play();
        CHECK(analytics.reported.empty());
        GameControl::Instance->KillAllEnemies();
        play();
        std::string reported;
        for (const std::string& event : analytics.reported) reported += event;
        CHECK(reported == (hasWindow ? "fps_30 24" : ""));
    }
}
