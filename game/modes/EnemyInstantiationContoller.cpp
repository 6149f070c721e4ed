#include "game/modes/EnemyInstantiationContoller.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/ObjectMap.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/modes/LastManStandingController.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/InGameEvents.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/InfoTexts.h"
#include "game/stage/StagePause.h"
#include "game/stage/waves/EnemyInstantiation.h"

DESCRIBE(WaveData, Wave, TimerForWave)
DESCRIBE(EnemyInstantiationContoller, Component, WaveDatas, IndicatorPrefab, levelUpAfterWaves,
         scaleAfter, _waveIndexText, _timer)
MASTER_CALLS(EnemyInstantiationContoller, InitializaEnemyParameters)

void EnemyInstantiationContoller::CheckContent(ContentReport& report) const {
    report.Check(WaveDatas.empty() || levelUpAfterWaves <= WaveCount(),
                 "WaveDatas needs at least levelUpAfterWaves waves");
}

LastManStandingController& EnemyInstantiationContoller::Stage() {
    return static_cast<LastManStandingController&>(*GameControl::Instance);
}

void EnemyInstantiationContoller::OnCreate() {
    if (Instance) return object->Destroy();
    Instance = this;
}

void EnemyInstantiationContoller::OnFirstFrame() {
    for (WaveData& wave : WaveDatas) wave.AssignSpawnPositions();
    infoTexts = Scenes::FindFirst<InfoTexts>();
}

void EnemyInstantiationContoller::StartGame() {
    Stage().BeginFight(GameStartTimestamp);
    if (WaveDatas.empty()) return LogError(Scenes::ActiveName(), " has no waves");
    StartRoutine(RunWaves());
}

bool EnemyInstantiationContoller::IsEndOfCycle(int waves) const {
    return waves > 0 && waveCounter % waves == 0;
}

Routine EnemyInstantiationContoller::RunWaves() {
    Ref<FightCountdownScreen> countdown = FightCountdownScreen::Instance;
    while (countdown && countdown->IsCountdownInProgress) co_await NextFrame();
    while (!Stage().IsStageFinished()) {
        co_await WaitForInstantiation();
        SetWaveText();
        co_await Coroutine_NextWaveCountdown();
        ScaleWaves();
        if (Stage().IsStageFinished()) co_return;
        co_await LevelUpAfterWaves();
        waveIndex = (waveIndex + 1) % WaveCount();
        ++waveCounter;
    }
}

// The master client spawns the wave. If it leaves before that, the next master does. A client that
// hasn't kept up doesn't announce what is already there.
Routine EnemyInstantiationContoller::WaitForInstantiation() {
    constexpr float announcement = 2;
    while (IsStagePaused()) co_await NextFrame();
    if (wavesAhead == 0) {
        for (auto& marker : WaveDatas[size_t(waveIndex)].Announce(IndicatorPrefab))
            marker->DestroyAfter(announcement + 0.3f);
        co_await StageSeconds(announcement);
    }
    while (wavesAhead == 0 && !PhotonNetworkExtension::IsMasterClient()) co_await NextFrame();
    if (wavesAhead == 0 && !Stage().IsStageFinished()) InstantiateWave();
    wavesAhead = std::max(wavesAhead - 1, 0);
}

void EnemyInstantiationContoller::InstantiateWave() {
    const WaveData& wave = WaveDatas[size_t(waveIndex)];
    EnemyConfiguration enemies{{}, wave._spawnPositions, wave._enemies};
    bool isAlone = GameSettings::IsSinglePlayer();
    for (size_t i = 0; i < wave._enemies.size(); ++i)
        isAlone ? enemies.Spawn(i, object) : enemies.SpawnShared(i, object);
    if (isAlone)
        InitializaEnemyParameters();
    else
        PhotonNetworkExtension::RPC("InitializaEnemyParameters", RpcTarget::All, {},
                                    object->Get<NetworkView>());
}

void EnemyInstantiationContoller::InitializaEnemyParameters() {
    auto before = Stage().EnemyDictionary;
    Stage().InitializeLevelParameters();
    for (auto& [enemy, behavior] : Stage().EnemyDictionary) {
        if (before.Has(enemy)) continue;
        int& health = behavior->Stats()->MaxHealth;
        if (BotPartner::Instance) health = health * 5 / 2;  // the bot can't win for an idle player
        RevealEnemy(*enemy);
    }
    InGameEvents::WaveSpawned();
    ++wavesAhead;
}

// In multiplayer, the countdown runs on the clock that all clients share.
Routine EnemyInstantiationContoller::Coroutine_NextWaveCountdown() {
    float time = IsEndOfCycle(levelUpAfterWaves) ? -1 : WaveDatas[size_t(waveIndex)].TimerForWave;
    int start = PhotonNetworkExtension::ServerTimestamp();
    for (waveTimer = time; !Stage().EnemyDictionary.IsEmpty() && wavesAhead == 0;) {
        if (infoTexts)
            infoTexts->SetTimerText(TruncateToInt(std::ceil(waveTimer)), std::abs(time), time < 0);
        co_await NextFrame();
        if (time < 0) continue;
        if (!GameSettings::IsSinglePlayer())
            waveTimer = time - PhotonNetworkExtension::SecondsSince(start);
        else if (!IsStagePaused())
            waveTimer -= FrameTime();
        if (waveTimer <= 0) break;
    }
    if (infoTexts) infoTexts->SetTimerText(0, 1, false);
}

Routine EnemyInstantiationContoller::LevelUpAfterWaves() {
    if (IsEndOfCycle(levelUpAfterWaves)) {
        co_await StageSeconds(2);
        if (Player::Instance->PlayerDied) co_return;  // his defeat is about to be shown
        if (ExperienceLevelController::Instance)
            ExperienceLevelController::Instance->SyncLevelUp = false;
        Stage().ManualCoinGather(CalculateXpToGive(), false);
    }
    while (ExperienceLevelController::IsLevelUpPending()) co_await NextFrame();
}

float EnemyInstantiationContoller::CalculateXpToGive() const {
    int sum = 0;
    for (int back = 0; back < levelUpAfterWaves; ++back) {
        int index = (waveIndex - back + WaveCount()) % WaveCount();
        for (const Template<>& enemy : WaveDatas[size_t(index)]._enemies) {
            auto* stats = Original(enemy)->Get<EnemyParameters>();
            auto row = GamesparksData::EnemyDataGS.find(stats ? stats->ID : 0);
            if (row != GamesparksData::EnemyDataGS.end()) sum += row->second.XP;
        }
    }
    return float(sum);
}

void EnemyInstantiationContoller::ScaleWaves() {
    if (!IsEndOfCycle(scaleAfter)) return;
    ++Stage().StageRestartCount;
    for (WaveData& wave : WaveDatas) wave.TimerForWave = std::max(wave.TimerForWave - 1, 5.0f);
}

void EnemyInstantiationContoller::SetWaveText() {
    int waves = GameSettings::IsSinglePlayer() ? scaleAfter * Stage().RestartsToWin : 0;
    if (infoTexts) infoTexts->SetWaveIndexText(waveCounter, waves);
    if (!_waveIndexText) return;
    _waveIndexText->SetText(Text(waveCounter));
    CanvasMotion::Pop(*_waveIndexText->object);
}
