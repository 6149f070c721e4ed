#include "game/modes/plane/WaveControlQuarnWing.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "game/combat/EnemyBehavior.h"
#include "game/modes/plane/GameControlQuarnWing.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/InfoTexts.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(WaveControlQuarnWing, Component, _waveConfigurations, _spawnPositionIndicator)

void WaveControlQuarnWing::OnFirstFrame() {
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    size_t index = level ? size_t(std::max(level->EnemyConfiguration, 0)) : 0;
    if (!_waveConfigurations.empty())
        _waves = _waveConfigurations[index % _waveConfigurations.size()]._waves;
    _waveText = Scenes::FindFirst<InfoTexts>();
    GameControlQuarnWing* stage = GameControlQuarnWing::MyInstance.Get();
    if (!stage) return;
    stage->NumberOfWaves = NumberOfWaves();
    _startWaveInstantiate = true;
}

// Without a stage controller to ask for it, the first wave starts by itself.
void WaveControlQuarnWing::OnFrame() {
    bool isCounting =
        FightCountdownScreen::Instance && FightCountdownScreen::Instance->IsCountdownInProgress;
    if (!isCounting && !std::exchange(_startWaveInstantiate, true)) StartRoutine(SpawnNextWave(0));
}

// Hidden until the first wave: there is no panel before it, and nothing should tick.
void WaveControlQuarnWing::ShowTimeLeft(float seconds, float wholeTime) {
    bool isHidden = seconds <= 0 || CurrentWaveIndex == 0;
    if (_waveText) _waveText->SetTimerText(TruncateToInt(seconds), wholeTime, isHidden);
}

Routine WaveControlQuarnWing::SpawnNextWave(float initialWait) {
    if (CurrentWaveIndex >= NumberOfWaves()) {
        if (_waveText) _waveText->HideWaveInfo();
        co_return;
    }
    IsWaveComing = true;
    co_await Seconds(initialWait);
    const Wave& wave = _waves[size_t(CurrentWaveIndex)];
    std::vector<Ref<SceneObject>> markers = wave.Announce(_spawnPositionIndicator);
    co_await Seconds(Wave::AnnouncementTime);
    while (IsStagePaused()) co_await NextFrame();
    Spawn(wave);
    ++CurrentWaveIndex;
    IsWaveComing = false;
    ShowIndex();
    co_await Seconds(0.2f);
    for (const Ref<SceneObject>& marker : markers)
        if (marker) marker->Destroy();
}

// In the last wave, the boss's health bar takes the panel's place.
void WaveControlQuarnWing::ShowIndex() const {
    if (!_waveText) return;
    if (CurrentWaveIndex < NumberOfWaves())
        _waveText->SetWaveIndexText(CurrentWaveIndex, NumberOfWaves());
    else
        _waveText->HideWaveInfo();
}

void WaveControlQuarnWing::Spawn(const Wave& wave) {
    int count = 0;
    for (SceneObject* spawned : wave.Spawn()) {
        auto* enemy = spawned->Get<EnemyBehavior>();
        if (!enemy) continue;
        enemy->IsEnemyMain = true;
        ++count;
    }
    GameControlQuarnWing* stage = GameControlQuarnWing::MyInstance.Get();
    if (!stage) return;
    stage->NumberOfVisibleEnemies += count;
    stage->NumberOfMainEnemies += count;
}
