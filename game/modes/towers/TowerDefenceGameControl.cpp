#include "game/modes/towers/TowerDefenceGameControl.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/ScaleManager.h"
#include "game/economy/pickups/CoinMergeControlNew.h"
#include "game/skills/NewLevelUpScreenMultiple.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/stage/StagePause.h"
#include "game/stage/sound/EliasController.h"
#include "game/stage/waves/WaveControl.h"

DESCRIBE(TowerDefenceGameControl, GameControl, _showMultipleSkillsScreen)

int TowerDefenceGameControl::BaseDamage() {
    constexpr int defaultDamage = 140;
    if (!IsSignedIn() || !Player::Instance) return defaultDamage;
    auto row = GamesparksData::CharacterData.find(Player::Instance->Stats()->ID);
    bool isKnown = row != GamesparksData::CharacterData.end() && row->second.Damage > 0;
    return isKnown ? TruncateToInt(row->second.Damage) : defaultDamage;
}

void TowerDefenceGameControl::OnFirstFrame() {
    GameControl::OnFirstFrame();
    if (EliasController::Instance) EliasController::Instance->Play();
    if (CoinMergeControlNew::Instance) CoinMergeControlNew::Instance->MergeEnabled = false;
    WaveControl::OnWaveSpawned.Add(this, &TowerDefenceGameControl::OnWaveEnded);
    if (WaveControl* waves = WaveControl::Instance.Get())
        waves->NextWaveSpawned = waves->FirstWaveSpawned = true;  // left to StartWaveSpawning
    StartRoutine(MeasureHero());
    if (!BeginsWithSkill) StartRoutine(StartWaveSpawning());
}

void TowerDefenceGameControl::OnDisable() {
    WaveControl::OnWaveSpawned.Remove(this, &TowerDefenceGameControl::OnWaveEnded);
}

// Measured before the hero chooses any skills, so that skills make a difference.
Routine TowerDefenceGameControl::MeasureHero() {
    co_await NextFrame();  // by then, items, talents and power-ups have been applied
    if (!Player::Instance) co_return;
    const PlayerParameters& hero = *Player::Instance->Stats();
    strength = object->Add<CharacterParameters>();
    strength->MaxHealth = hero.MaxHealth;
    strength->CurrentDamage = ScaleManager::DamagePerHit(hero);
}

void TowerDefenceGameControl::ScaleEnemy(EnemyParameters& stats) const {
    constexpr float hitsToKillHero = 6;
    if (!strength) return;
    int hits = std::max(stats.MaxHealth / BaseDamage(), 1);
    ScaleManager::ScaleEnemyBasedOnOtherCharacter(stats, hitsToKillHero, float(hits), *strength);
}

Routine TowerDefenceGameControl::ShowLevelUpScreen() {
    co_await Seconds(0.1f);
    _showMultipleSkillsScreen ? NewLevelUpScreenMultiple::Open() : NewLevelUpScreenRegular::Open();
    StartRoutine(StartWaveSpawning());
}

Routine TowerDefenceGameControl::StartWaveSpawning() {
    constexpr int timeToLookAround = 3;
    do co_await NextFrame();
    while (IsPaused());
    if (WaveControl* waves = WaveControl::Instance.Get())
        waves->StartRoutine(waves->SpawnNextWave(timeToLookAround));
}

void TowerDefenceGameControl::OnWaveEnded() {
    ManualCoinGather(0, false);
}

// Ends the stage as soon as the last wave is dead, without waiting for the wave timer.
void TowerDefenceGameControl::OnFrame() {
    GameControl::OnFrame();
    WaveControl* waves = WaveControl::Instance.Get();
    bool haveAllWavesSpawned = waves && waves->CurrentWaveIndex == waves->NumberOfWaves();
    if (haveAllWavesSpawned && EnemyDictionary.IsEmpty()) waves->LevelFinished = true;
}

void TowerDefenceGameControl::OnStageEnd() {
    if (WaveControl::Instance->NumberOfWaves() == 0)
        return LogError("there are no waves of attackers, so the stage cannot be won");
    GameControl::OnStageEnd();
    StartRoutine(CelebrateAndWin());
}
