#include "game/modes/plane/GameControlQuarnWing.h"

#include "engine/Content.h"
#include "engine/Developer.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Joystick.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Player.h"
#include "game/economy/pickups/CoinMergeControlNew.h"
#include "game/modes/plane/Background.h"
#include "game/modes/plane/QuarnPlaneDestructed.h"
#include "game/modes/plane/WaveControlQuarnWing.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/stage/CameraFollow.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/SceneControl.h"

DESCRIBE(GameControlQuarnWing, GameControl, DownLineTransform, UpLineTransform,
         BackgroundMovingWing, _waveControlQuarnWing, _disableEndState, _numOfSegments,
         _numofTotalPalets)

void GameControlQuarnWing::CheckContent(ContentReport& report) const {
    report.Check(_numOfSegments >= 1 && _numofTotalPalets >= _numOfSegments,
                 "_numOfSegments must be at least 1 and at most _numofTotalPalets");
}

void GameControlQuarnWing::OnCreate() {
    GameControl::OnCreate();
    if (!MyInstance) ScrollingLand::Present = MyInstance = this;
}

void GameControlQuarnWing::OnDestroy() {
    if (auto* wreck = Scenes::FindFirst<QuarnPlaneDestructed>()) wreck->object->Destroy();
}

void GameControlQuarnWing::OnFirstFrame() {
    GameControl::OnFirstFrame();
    if (FightCountdownScreen::Instance) FightCountdownScreen::Instance->StartCountdown(0);
    if (CameraFollow* camera = Scenes::FindFirst<CameraFollow>()) camera->SettargetNull();
    if (IsSignedIn()) GamesparksData::PlayerData.RemainingRevives = 0;
    // Coins lie on land that scrolls away, so they can't wait to be merged.
    if (CoinMergeControlNew::Instance) CoinMergeControlNew::Instance->MergeEnabled = false;
}

bool GameControlQuarnWing::IsInBand(Vector3 position) const {
    return position.z > DownLineTransform->Position().z &&
           position.z < UpLineTransform->Position().z;
}

std::pair<Vector3, Vector3> GameControlQuarnWing::Field() const {
    return {DownLineTransform->Position() - Vector3{0, 0, 2}, UpLineTransform->Position()};
}

bool GameControlQuarnWing::IsLeftBehind(Vector3 position) const {
    return DownLineTransform && position.z < DownLineTransform->Position().z - 1;
}

void GameControlQuarnWing::AttachToLand(SceneObject& thing) const {
    if (BackgroundMovingWing) thing.SetParent(BackgroundMovingWing->object);
}

// No experience: a level-up would remove the boss.
void GameControlQuarnWing::InitializeLevelParameters() {
    GameControl::InitializeLevelParameters();
    TotalXPForLevel = 0;
}

void GameControlQuarnWing::RemoveFromDictionary(SceneObject* obj) {
    GameControl::RemoveFromDictionary(obj);
    StartRoutine(GatherCoins());
}

Routine GameControlQuarnWing::GatherCoins() {
    co_await Seconds(0.5f);
    ManualCoinGather(0, true);  // adding experience would sound as if the level were cleared
}

bool GameControlQuarnWing::IsStageFinished() const {
    return FinishFlight && GameControl::IsStageFinished();
}

void GameControlQuarnWing::OnFrame() {
    GameControl::OnFrame();
    if (!BackgroundMovingWing) return;  // the controller briefly outlives its level
    if (Joystick && Joystick->object->IsActive())
        if (auto* stick = Joystick->object->Get<CanvasGroup>()) stick->opacity = 0;
    // The boss arrives only once the last wave has spawned and is dead.
    bool isBossDue = (BossReady || Developer::KeyWentDown(Key::Space)) && NumberOfWaves > 0 &&
                     NumberOfMainEnemies == 0;
    if (isBossDue && !_waveControlQuarnWing->IsWaveComing) StartNextWave();
    if (BossDestroy && Player::IsUp() && !FinishFlight && !_disableEndState) WinFight();
    if (_currentSegmentNumber >= _numOfSegments) BossReady = true;
    if (!BossReady && CurrentPaletNumber >= PaletsInSegment()) EndSegment();
    ShowTimeToNextWave();
    WatchLevelUps();
}

// The boss gets no countdown: he arrives as soon as the other enemies are dead.
void GameControlQuarnWing::ShowTimeToNextWave() const {
    const auto& land = *BackgroundMovingWing->object->Get<BackgroundGeneratorWing>();
    float speed = std::max(BackgroundMovingWing->PrevMoveSpeed, 0.1f);
    float secondsPerPalet = BackgroundGeneratorWing::PaletLength / speed;
    float left = float(PaletsInSegment() - CurrentPaletNumber - 1) * secondsPerPalet;
    _waveControlQuarnWing->ShowTimeLeft(BossReady ? 0 : left + land.DistanceToNextPalet() / speed,
                                        float(PaletsInSegment()) * secondsPerPalet);
}

void GameControlQuarnWing::StartNextWave() {
    --NumberOfWaves;
    StartRoutine(_waveControlQuarnWing->SpawnNextWave(0.5f));
}

void GameControlQuarnWing::EndSegment() {
    ChangeEnemiesConfiguration();
    CurrentPaletNumber = 0;
    ++_currentSegmentNumber;
    StartNextWave();
}

// Restarting this level brings different waves.
void GameControlQuarnWing::ChangeEnemiesConfiguration() {
    if (_currentEnemyConfiguration >= _numOfSegments) _currentEnemyConfiguration = 0;
    size_t level = size_t(SceneControl::CurrentScene) - 1;
    if (level < SceneControl::LevelsToLoad.size())
        SceneControl::LevelsToLoad[level].EnemyConfiguration = _currentEnemyConfiguration;
    ++_currentEnemyConfiguration;
}

// The remaining enemies die with the boss.
void GameControlQuarnWing::WinFight() {
    for (EnemyBehavior* enemy : UniqueEnemies()) enemy->Die();
    if (NumberOfVisibleEnemies < 1 && NumberOfWaves < 1) Finish();
}

void GameControlQuarnWing::Finish() {
    FinishFlight = isOver = true;
    // Removes the enemies still waiting beyond the band; no others are left.
    for (EnemyBehavior* enemy : Scenes::FindAll<EnemyBehavior>()) enemy->object->Destroy();
    BackgroundMovingWing->StartSlowChangeSpeed(20, 10, true);
    StartRoutine(_waveControlQuarnWing->SpawnNextWave(0));  // none is left: hides the wave panel
    StartRoutine(CheckForEndStage());
}

void GameControlQuarnWing::WatchLevelUps() {
    bool isPending = ExperienceLevelController::IsLevelUpPending();
    if (std::exchange(_levelUpCheck, isPending) || !isPending) return;
    KillAllEnemies();
    BackgroundMovingWing->StartSlowChangeSpeed(10, 5, false);
}
