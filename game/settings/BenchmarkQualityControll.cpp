#include "game/settings/BenchmarkQualityControll.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/canvas/Image.h"
#include "engine/rendering/FrameTimer.h"
#include "engine/services/DeviceService.h"
#include "game/GameSettings.h"
#include "game/platform/AnalyticsManager.h"
#include "game/platform/FirebaseInit.h"
#include "game/services/FinishedTutorial.h"
#include "game/settings/GraphicsSettings.h"
#include "game/stage/StartScenes.h"

DESCRIBE(BenchmarkQualityControll, Component)
DESCRIBE(BenchmarkDataGather, Component, SecondsPerPreset, SecondsToSettle, bar)

static bool NeedsBenchmark() {
    if (!Preferences::Has("Quality")) return true;
    return !GameSettings::GameRestarted &&
           Preferences::GetInt(GraphicsSettings::QualityInDoubt, -1) == GraphicsSettings::Quality();
}

static bool IsNewPlayer() {
    return !HasFinishedTutorial() && !HasPlayedBeforeTutorial();
}

static void LeaveForSplash() {
    if (IsNewPlayer()) return Scenes::Load("SplashSceneNoGamesparks");
    Preferences::SetInt(TutorialFinishKey, 1);
    Preferences::SetInt("SkipTorvaneSplash", 0);
    Scenes::Load("SplashScene");
}

void BenchmarkQualityControll::OnFirstFrame() {
    if (NeedsBenchmark() && FrameTimer::hasScreen) return Scenes::Load("BenchmarkScene");
    GraphicsSettings::Apply();
    if (Preferences::Has("Quality") && IsNewPlayer())
        StartRoutine(ChangeSplashImageCoroutine());
    else
        LeaveForSplash();
}

// Shows both company logos here, because a player who restarts the tutorial passes no other scene
// that shows them.
Routine BenchmarkQualityControll::ChangeSplashImageCoroutine() {
    auto* splash = Scenes::FindFirst<SplashChanger>();
    for (bool isTorvane : {true, false}) {
        splash->Show(isTorvane);
        co_await Seconds(1);
    }
    LeaveForSplash();
}

static void ReportQuality(int level) {
    static const char* const names[] = {"VERY LOW", "LOW", "MEDIUM", "HIGH", "ULTRA"};
    DeviceDescription device;
    if (DeviceService::Instance) device = DeviceService::Instance->Describe();
    AnalyticsManager::LogEvent("benchmark_quality",
                               {{"device_model", device.model},
                                {"device_name", device.name},
                                {"quality", level < 5 ? names[level] : Text(level)},
                                {"cpu", sizeof(void*) == 8 ? "64 bit" : "32 bit"}},
                               true);
}

void BenchmarkQualityControll::SaveAndContinue(int qualityLevel) {
    bool isInDoubt = qualityLevel < 2 && !Preferences::Has("Quality");
    Preferences::SetInt("Quality", GraphicsSettings::ReverseIndex(qualityLevel));
    Preferences::Remove(GraphicsSettings::QualityInDoubt);
    if (isInDoubt)
        Preferences::SetInt(GraphicsSettings::QualityInDoubt, GraphicsSettings::Quality());
    GraphicsSettings::Apply();
    LogInfo("Quality set to: ", NameOf(GameSettings::SelectedGraphicsQuality));
    if (FirebaseInit::FirebaseInitialized) ReportQuality(qualityLevel);
    LeaveForSplash();
}

void BenchmarkDataGather::OnDisable() {
    FrameTimer::isOn = false;
}

Routine BenchmarkDataGather::BenchmarkCoroutine() {
    const auto& presets = GraphicsSettings::Presets();
    int level = GraphicsSettings::ReverseIndex(0);
    int minLevel = Preferences::Has("Quality")
                       ? GraphicsSettings::ReverseIndex(GraphicsSettings::Quality())
                       : 0;
    for (float measured = 0; level > minLevel; --level) {
        GraphicsSettings::SetQuality(level);
        co_await Seconds(SecondsToSettle);
        FrameTimer::Start();
        for (float time = 0; FrameTimer::Passed(time) < SecondsPerPreset; time += FrameTime()) {
            bar->fill = (measured + time) / (SecondsPerPreset * float(presets.size() - 1));
            co_await NextFrame();
        }
        measured += SecondsPerPreset;
        const QualityPresetData& preset = presets[size_t(level)];
        LogInfo("AverageFPS: ", FrameTimer::frames / std::max(FrameTimer::seconds, 1e-6), ",",
                NameOf(preset.GraphicsQuality));
        double minFps = preset.FpsTreshold - preset.FpsDropTolerance;
        if (FrameTimer::frames >= minFps * FrameTimer::seconds) break;
    }
    BenchmarkQualityControll::SaveAndContinue(level);
}
