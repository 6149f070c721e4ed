#include "game/settings/BenchmarkSC.h"

#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/rendering/FrameTimer.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/settings/GraphicsSettings.h"
#include "game/stage/GameControl.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/SceneControl.h"

DESCRIBE(BenchmarkData, void, SelectedQualitySettings, Framerate, ColorAdjustment, LiftGammaGain,
         ShadowMidstonesHighlight, Vignette, Bloom)
DESCRIBE(BenchmarkSC, Component, SoftwareText, TestText, CanvasOn, CanvasOff)

static std::string ResultFile() {
    return DataFolder() + "/Settings.json";
}

static std::optional<BenchmarkData> StoredResult() {
    try {
        BenchmarkData stored;
        std::optional<std::string> text = ReadFile(ResultFile());
        if (text && ReadRecord(stored, Json::Parse(*text, "Settings.json"))) return stored;
    } catch (const JsonError& error) {
        LogError(error.what());
    }
    return {};
}

static void Choose(int quality) {
    GraphicsSettings::Choose(quality);
    GraphicsSettings::ChooseEffects(quality == 0);
}

void BenchmarkSC::OnFirstFrame() {
    std::optional<BenchmarkData> stored = StoredResult();
    BenchmarkActive = !stored;
    Scenes::loaded.Add(this, &BenchmarkSC::OnSceneLoaded);
    if (!stored) {
        StartRoutine(Measure());
        return;
    }
    GraphicsSettings::ChooseEffects(stored->SelectedQualitySettings == 0);
    SetFrameRate(stored->Framerate);
    StartRoutine(LeaveFor("SplashScene"));
}

// Keeps the tutorial from starting during the benchmark.
void BenchmarkSC::OnSceneLoaded(const std::string&) {
    for (PrefabManager* registry : Scenes::FindAll<PrefabManager>())
        if (BenchmarkActive) registry->EnableTutorial = false;
}

Routine BenchmarkSC::LeaveFor(std::string scene) {
    Scenes::Load(scene);
    co_await Seconds(1);
    object->Destroy();
}

static GamesparksData::LevelData Level(const std::string& name, int enemies) {
    GamesparksData::LevelData level;
    level.LevelName = name;
    level.EnemyConfiguration = enemies;
    level.WeatherID = "JUNGLE";
    return level;
}

Routine BenchmarkSC::Measure() {
    Scenes::Load("MenuScene");  // has what a run needs
    volume = Sound::Volume();
    Sound::SetVolume(0);
    SoftwareText->SetText("Software check");
    co_await Seconds(2);
    constexpr int nobody = -1, first = 0;
    SceneControl::Instance->PrepareRun(
        {.levels = {Level("Level_00Chapter01", nobody), Level("Level_33Chapter01", first)},
         .frame = 2,
         .poolTag = "W2_"});
    SceneControl::Instance->LoadScene();
    co_await Seconds(2);
    SceneControl::Instance->LoadScene();
    int quality = 0;
    for (; quality < 2; ++quality) {
        Choose(quality);
        if (quality > 0) SceneControl::Instance->ReloadScene();
        co_await CountFrames();
        if (FrameTimer::frames >= 50 * FrameTimer::seconds) break;
    }
    Choose(quality);
    ReportResult(quality);
    BenchmarkActive = false;
    co_await LeaveFor("MenuScene");
}

Routine BenchmarkSC::CountFrames() {
    FrameTimer::Start();
    for (float time = 0; FrameTimer::Passed(time) <= 10; time += FrameTime()) co_await NextFrame();
}

void BenchmarkSC::ReportResult(int quality) {
    static const char* const names[] = {"HIGH", "MEDIUM", "LOW"};
    TestText->SetText(Text("Quality Settings is ", names[quality]));
    bool hasEffects = quality == 0;
    WriteFile(ResultFile(), WriteRecord(BenchmarkData{.SelectedQualitySettings = quality,
                                                      .Framerate = GameSettings::Fps,
                                                      .ColorAdjustment = hasEffects,
                                                      .LiftGammaGain = hasEffects,
                                                      .ShadowMidstonesHighlight = hasEffects,
                                                      .Vignette = hasEffects,
                                                      .Bloom = hasEffects})
                                .Write());
}

static void SetUpHero(bool isVulnerable, int damage) {
    Player* hero = Player::Instance.Get();
    if (!hero) return;
    PlayerParameters& stats = *hero->Stats();
    stats.CurrentDamage = stats.BaseDamage = damage;
    stats.IsInvincible = !isVulnerable;
}

// Nobody dies during the benchmark, and nothing can be pressed.
void BenchmarkSC::OnFrame() {
    if (!BenchmarkActive || !GameControl::Instance) return;
    CanvasOff();
    SetUpHero(false, 0);
}

void BenchmarkSC::ShowCanvas(bool isShown) {
    SceneObject* canvas = Scenes::FindByTag("Canvas");
    CanvasGroup* group = canvas ? canvas->Get<CanvasGroup>() : nullptr;
    if (group) group->SetShown(isShown);
}

void BenchmarkSC::DeleteBenchmark() {
    SetUpHero(true, 200);
    object->Destroy();
}

void BenchmarkSC::OnDestroy() {
    if (Instance != this) return;
    FrameTimer::isOn = false;
    Sound::SetVolume(volume);
}
