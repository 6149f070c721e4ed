#include "game/modes/cart/WaveControlCartDefence.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/GameSettings.h"
#include "game/combat/EnemyBehavior.h"
#include "game/modes/cart/Cart.h"
#include "game/modes/cart/CartDefenceObstacle.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/InGameEvents.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(WaveCartDefence, void, SegmentID, Waves)
DESCRIBE(WaveConfigurationCartDefence, void, WaveSettings)
DESCRIBE(WaveControlCartDefence, Component, _waveConfigurations, _currentSegment, _waveTimer,
         _remainingWaveTimerAfterKillingEnemies, _isLooping, _spawnPositionIndicator)
DESCRIBE(WaveTriggerCartDefence, Component, _orderNumber)

static void NotifyPartner(const char* call, const Values& values = {}) {
    if (!GameSettings::IsSinglePlayer())
        PhotonNetworkExtension::RPC(call, RpcTarget::Others, values,
                                    GameManagerForMultiplayer::Instance->photonView);
}

void WaveControlCartDefence::OnCreate() {
    if (!Instance) Instance = this;
}
void WaveControlCartDefence::OnEnable() {
    InGameEvents::OnWaveSpawned.Add(this, &WaveControlCartDefence::WaveSpawned);
}
void WaveControlCartDefence::OnDisable() {
    InGameEvents::OnWaveSpawned.Remove(this, &WaveControlCartDefence::WaveSpawned);
}

// Also places the heroes, as the cart escort has no exit or other spawner to do so.
void WaveControlCartDefence::OnFirstFrame() {
    SetActiveConfiguration();
    _waveTimerReset = _waveTimer;
    GameControl& stage = *GameControl::Instance;
    GameSettings::IsSinglePlayer() ? stage.SetPlayerPosition()
                                   : stage.SetMultiplayerPlayerPosition();
}

void WaveControlCartDefence::SetActiveConfiguration() {
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    size_t index = level ? size_t(std::max(level->EnemyConfiguration, 0)) : 0;
    if (index >= _waveConfigurations.size())
        return LogError("_waveConfigurations has no entry ", index);
    _activeWaveConfiguration = &_waveConfigurations[index];
    for (WaveCartDefence& segment : _activeWaveConfiguration->WaveSettings)
        for (Wave& wave : segment.Waves) wave.AssignSpawnPositions();
}

int WaveControlCartDefence::NumberOfEnemiesInWave(int index) const {
    bool exists = index >= 0 && index < NumberOfWaves();
    return exists ? _segment->Waves[size_t(index)].NumberOfEnemiesInWave() : 0;
}

// Players who run ahead must not trigger all waves at once.
bool WaveControlCartDefence::IsNext(int segment) const {
    if (segment != _currentSegment + 1 || _waveStartedSpawning) return false;
    if (Cart::Instance && Cart::Instance->IsRacing()) return false;
    auto& enemies = GameControl::Instance->EnemyDictionary;
    return std::none_of(enemies.begin(), enemies.end(), [](const auto& entry) {
        return dynamic_cast<CartDefenceObstacle*>(entry.second.Get()) != nullptr;
    });
}

void WaveControlCartDefence::SetNextSegmentWaves() {
    _startCountdown = _isTimerReduced = false;
    _waveTimer = _waveTimerReset;
    ++_currentSegment;
    if (!_activeWaveConfiguration) return;
    auto& segments = _activeWaveConfiguration->WaveSettings;
    auto next = std::ranges::find(segments, _currentSegment, &WaveCartDefence::SegmentID);
    if (next == segments.end()) return;
    WaveSpawnEnabled = true;
    _segment = &*next;
    CurrentWaveIndex = 0;
}

void WaveControlCartDefence::OnFrame() {
    if (PhotonNetworkExtension::ControlsEnemies() && _startCountdown && !IsStagePaused())
        Countdown();
}

void WaveControlCartDefence::Countdown() {
    _waveTimer -= FrameTime();
    if (GameControl::Instance->EnemyDictionary.IsEmpty() && !std::exchange(_isTimerReduced, true))
        _waveTimer = _remainingWaveTimerAfterKillingEnemies;
    if (_waveTimer > 0 || _waveStartedSpawning) return;
    _startCountdown = _isTimerReduced = false;
    _waveTimer = _waveTimerReset;
    StartRoutine(SpawnNextWave(0));
    NotifyPartner("SpawnNextWaveSituation");
}

Routine WaveControlCartDefence::SpawnNextWave(int initialWait) {
    if (!WaveSpawnEnabled || CurrentWaveIndex >= NumberOfWaves()) co_return;
    _waveStartedSpawning = true;
    co_await Seconds(float(initialWait));
    const Wave& wave = _segment->Waves[size_t(CurrentWaveIndex)];
    std::vector<Ref<SceneObject>> markers = wave.Announce(_spawnPositionIndicator);
    co_await Seconds(Wave::AnnouncementTime);
    while (IsStagePaused()) co_await NextFrame();
    if (WaveSpawnEnabled) {  // its barricade may have been broken in the meantime
        GameSettings::IsSinglePlayer() ? void(wave.Spawn()) : wave.SpawnMultiplayer();
        ++CurrentWaveIndex;
        if (_isLooping) CurrentWaveIndex %= NumberOfWaves();
    }
    co_await Seconds(0.2f);
    for (const Ref<SceneObject>& marker : markers)
        if (marker) marker->Destroy();
    _waveStartedSpawning = false;
}

void WaveTriggerCartDefence::OnFirstFrame() {
    ThisCollider = object->Get<Collider>();
}

// The cart triggers it as well, so that it can't roll past a barricade that hasn't landed yet.
void WaveTriggerCartDefence::OnTouch(const Collider& other) {
    const SceneObject& who = *other.object;
    bool isEscort = who.tag == "Player" || who.tag == "PlayerCoopFake" || who.Get<Cart>();
    WaveControlCartDefence* waves = WaveControlCartDefence::Instance.Get();
    if (!isEscort || !ThisCollider || !ThisCollider->IsEnabled() || !waves) return;
    if (!waves->IsNext(_orderNumber)) return;
    NotifyPartner("TriggeredWaveCartDefence", {_orderNumber});
    DoOnTrigger();
}

void WaveTriggerCartDefence::DoOnTrigger() {
    if (!ThisCollider || !ThisCollider->IsEnabled()) return;
    ThisCollider->SetEnabled(false);
    StartRoutine(GatherCoins());
    WaveControlCartDefence& waves = *WaveControlCartDefence::Instance;
    waves.SetNextSegmentWaves();
    waves.StartRoutine(waves.SpawnNextWave(0));
}

Routine WaveTriggerCartDefence::GatherCoins() {
    co_await Seconds(0.5f);
    GameControl::Instance->ManualCoinGather(0, false);
}
