#include "game/stage/waves/WaveControl.h"

#include <algorithm>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/physics/Collider.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/stage/GameControl.h"
#include "game/stage/InfoTexts.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(WaveControl, Component, _waves, _waveConfigurations, _spawnPositionIndicator,
         _waveSpawnTimer, _healPerLevel, _isLooping, _spawnNextWaveIfAllEnemiesAreDead)

void WaveControl::CheckContent(ContentReport& report) const {
    report.Check(_waveSpawnTimer > 0.2f, "_waveSpawnTimer must be above 0.2");
}

void WaveControl::OnCreate() {
    if (!Instance) Instance = this;
}

void WaveControl::OnFirstFrame() {
    ChooseWaves();
    for (Wave& wave : _waves) wave.AssignSpawnPositions();
    ChooseHealWaves();
    GameControl::Instance->SetPlayerPosition();
    _waveText = Scenes::FindFirst<InfoTexts>();
    RemainingWaveTimer = _waveSpawnTimer;
    StartRoutine(GameControl::Instance->CheckForEndStage());
}

void WaveControl::ReplaceEnemies(const std::vector<Template<>>& enemies) {
    const std::vector<SceneObject*>& positions = RoomPlan::Instance->EnemyPositions();
    Wave wave;
    wave._enemies = enemies;
    for (size_t i = 0; i < enemies.size(); ++i)
        wave._spawnPositions.push_back(positions[i % positions.size()]);
    _waveConfigurations = {{{wave}}};
}

void WaveControl::ChooseWaves() {
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    size_t index = level ? size_t(level->EnemyConfiguration) : 0;
    if (level && level->EnemyConfiguration < 0) {
        LevelFinished = true;
    } else if (index < _waveConfigurations.size()) {
        _waves = _waveConfigurations[index]._waves;
    } else if (level) {
        LogError(level->LevelName, " has no wave configuration ", index);
        LevelFinished = true;
    }
}

void WaveControl::ChooseHealWaves() {
    size_t count = size_t(std::min(_healPerLevel, NumberOfWaves()));
    while (_healDataList.size() < count) {
        int wave = Chance().Range(0, NumberOfWaves());
        if (std::ranges::find(_healDataList, wave) == _healDataList.end())
            _healDataList.push_back(wave);
    }
}

void WaveControl::AssignHeal(EnemyParameters& stats) {
    if (std::erase(_healDataList, CurrentWaveIndex) > 0) stats.HeartDropChance = 100;
}

void WaveControl::OnTriggerEnter(Collider* other) {
    if (other->object->tag == "Player" && !std::exchange(FirstWaveSpawned, true)) StartNextWave();
}

void WaveControl::StartNextWave() {
    _startTimer = false;
    StartRoutine(SpawnNextWave(0));
}

void WaveControl::OnFrame() {
    if (LevelFinished) return;
    bool isEmpty = GameControl::Instance->EnemyDictionary.IsEmpty();
    if (isEmpty && !NextWaveSpawned && FirstWaveSpawned) {
        constexpr float shortWait = 4;
        if (_spawnNextWaveIfAllEnemiesAreDead)
            StartNextWave();
        else if (RemainingWaveTimer > shortWait && !std::exchange(_timerReduced, true))
            RemainingWaveTimer = shortWait;
    }
    if (_startTimer && Player::IsUp() && !GameControl::Instance->IsPaused()) CountDown();
    if (isEmpty && _allWavesSpawned) Finish();
}

void WaveControl::CountDown() {
    RemainingWaveTimer -= FrameTime();
    if (RemainingWaveTimer <= 0) {
        _timerReduced = false;
        StartNextWave();
        RemainingWaveTimer = 0;
    }
    if (_waveText)
        _waveText->SetTimerText(TruncateToInt(RemainingWaveTimer), _waveSpawnTimer,
                                CurrentWaveIndex == NumberOfWaves());
}

void WaveControl::Finish() {
    _startTimer = false;
    LevelFinished = true;
}

Routine WaveControl::SpawnNextWave(int initialWait) {
    if (CurrentWaveIndex >= NumberOfWaves()) {
        _allWavesSpawned = true;
        if (GameControl::Instance->EnemyDictionary.IsEmpty()) Finish();
        if (_waveText) _waveText->HideWaveInfo();
        co_return;
    }
    NextWaveSpawned = true;
    co_await StageSeconds(float(initialWait));
    _currentlyActiveIndicators = _waves[size_t(CurrentWaveIndex)].Announce(_spawnPositionIndicator);
    co_await Seconds(Wave::AnnouncementTime);
    while (GameControl::Instance->IsPaused()) co_await NextFrame();
    _waves[size_t(CurrentWaveIndex)].Spawn();
    OnWaveSpawned.Raise();
    ++CurrentWaveIndex;
    if (_isLooping) CurrentWaveIndex %= NumberOfWaves();
    if (_waveText) _waveText->SetWaveIndexText(CurrentWaveIndex, NumberOfWaves());
    _startTimer = true;
    RemainingWaveTimer = _waveSpawnTimer;
    co_await Seconds(0.2f);
    for (const Ref<SceneObject>& marker : _currentlyActiveIndicators)
        if (marker) marker->Destroy();
    _currentlyActiveIndicators.clear();
    NextWaveSpawned = false;
}
