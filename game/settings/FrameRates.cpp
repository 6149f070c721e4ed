#include "game/settings/FrameRates.h"

#include "engine/Developer.h"
#include "engine/Preferences.h"
#include "engine/canvas/Label.h"
#include "engine/rendering/FrameTimer.h"
#include "game/GameSettings.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/StringBuffers.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"
#include "game/stage/TutorialRun.h"

DESCRIBE(FPSCounter, Component)
DESCRIBE(FpsDisplay, Component, _fpsText, _milisecondsText)

static constexpr const char* ReportedKey = "FPSLoggedToAnalytics";

static bool IsChapterDone(const GameControl& stage) {
    if (const TutorialRun* tutorial = TutorialRun::Present.Get())
        return tutorial->ActiveScene > 1 && tutorial->IsInLastRoom() &&
               stage.EnemyDictionary.IsEmpty();
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    return level && !GameSettings::CurrentEvent && SceneControl::CurrentScene > 1 &&
           level->IsFinalLevel && stage.IsStageFinished();
}

void FPSCounter::OnFrame() {
    const GameControl* stage = GameControl::Instance.Get();
    if (std::exchange(lastFrameCount, FrameTimer::shown) == FrameTimer::shown || !stage) return;
    if (!stage->EnemyDictionary.IsEmpty()) {
        _fpsSum += FrameTimer::lastInterval;
        ++_fpsCounter;
    }
    if (_fpsCounter > 0 && IsChapterDone(*stage)) Report();
}

void FPSCounter::Report() {
    int wanted = GameSettings::Fps;
    if (Preferences::Has(ReportedKey) || (wanted != 60 && wanted != 30)) return;
    AnalyticsManager::LogEvent(
        Text("fps_", wanted),
        {{"average_fps", int(_fpsCounter / std::max(_fpsSum, 0.001))},
         {"graphic_quality", std::string(NameOf(GameSettings::SelectedGraphicsQuality))}},
        true);
    Preferences::SetInt(ReportedKey, 1);
}

void FpsDisplay::OnFirstFrame() {
    if (!GameSettings::FpsCounterOn || !Developer::isOn) object->SetActive(false);
}

void FpsDisplay::OnFrame() {
    if (std::exchange(lastFrameCount, FrameTimer::shown) == FrameTimer::shown) return;
    deltaTime += (FrameTimer::lastInterval - deltaTime) * 0.1;
    if (deltaTime <= 0) return;
    StringBuffers& texts = *StringBuffers::Instance();
    if (1 / deltaTime <= 120) _fpsText->SetText(texts.FpsBuffer120[int(1 / deltaTime)]);
    if (deltaTime <= 1) _milisecondsText->SetText(texts.Buffer1000[int(deltaTime * 1000)]);
}
