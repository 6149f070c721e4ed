#include "game/combat/ScaleManager.h"

#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/combat/CharacterParameters.h"
#include "game/platform/RemoteConfigData.h"
#include "game/stage/SceneControl.h"

static void Scale(CharacterParameters& stats, float health, float damage) {
    stats.MaxHealth = RoundToInt(health * float(stats.MaxHealth));
    stats.CurrentDamage = RoundToInt(damage * float(stats.CurrentDamage));
}

void ScaleManager::ScaleEnemy(CharacterParameters& stats) {
    if (!IsSignedIn()) return;
    BaseEnemyScale(stats);
    AbTestEnemyScaling(stats);
    EnemyCustomScale(stats);
    DynamicDifficultyScale(stats);
}

void ScaleManager::ScaleEnemy(CharacterParameters& stats, int scaleID) {
    auto scale = GamesparksData::ScaleDataGS.find(scaleID);
    if (!IsSignedIn() || scale == GamesparksData::ScaleDataGS.end()) return;
    Scale(stats, scale->second.HpToScalePercentage, scale->second.DamageToScalePercentage);
}

void ScaleManager::BaseEnemyScale(CharacterParameters& stats) {
    if (const GamesparksData::LevelData* level = SceneControl::CurrentLevel())
        ScaleEnemy(stats, level->ScaleID);
}

void ScaleManager::AbTestEnemyScaling(CharacterParameters& stats) {
    const GamesparksData::ABTestData& test = GamesparksData::ActiveABTest;
    if (test.EnemyHealthMultiplier > 0 && test.EnemyDamageMultiplier > 0)
        Scale(stats, test.EnemyHealthMultiplier, test.EnemyDamageMultiplier);
}

void ScaleManager::EnemyCustomScale(CharacterParameters& stats) {
    auto chapter =
        GamesparksData::EnemyHealthDamageMultipliersGS.find(GameSettings::ChapterToPlayID);
    if (chapter == GamesparksData::EnemyHealthDamageMultipliersGS.end()) return;
    for (auto& enemy : chapter->second.Enemies)
        if (enemy.ID == stats.ID)
            return Scale(stats, enemy.HealthMultiplier, enemy.DamageMultiplier);
}

// Depends on how often the hero was hit in the tutorial.
static int DifficultyKey() {
    int hits = Preferences::GetInt("PlayerHit", -1);
    return hits >= 7 ? 4 : hits == 0 || hits == 1 ? 1 : 0;
}

void ScaleManager::DynamicDifficultyScale(CharacterParameters& stats) {
    if (!RemoteConfigData::IsDynamicDifficultyEnabled) return;
    auto difficulty = GamesparksData::DynamicDifficultyParametersGS.find(DifficultyKey());
    if (difficulty == GamesparksData::DynamicDifficultyParametersGS.end() ||
        difficulty->second.Value <= 0)
        return;
    Scale(stats, difficulty->second.Value, difficulty->second.Value);
}

void ScaleManager::ScaleEnemyBasedOnOtherCharacter(CharacterParameters& stats, float hitsToKill,
                                                   float hitsToGetKilled,
                                                   const CharacterParameters& other) {
    // Rounded up: otherwise the last of these hits could leave a point or two of health.
    int damage = int(std::ceil(float(other.MaxHealth) / hitsToKill));
    stats.MaxHealth = RoundToInt(float(other.CurrentDamage) * hitsToGetKilled);
    stats.CurrentDamage = damage;
}

int ScaleManager::DamagePerHit(const CharacterParameters& hero) {
    constexpr float usualSpeed = 2;
    return RoundToInt(float(hero.CurrentDamage) * hero.AttackSpeed / usualSpeed);
}
