// Stats of heroes and enemies, and what scales them. Percentages hold percents, not fractions.
#pragma once

#include <string>
#include <vector>

namespace GamesparksData {

struct CharacterParametersData {
    int ID = 0;
    int Damage = 0;
    int HP = 0;
    float CritChancePercentage = 0;
    float CritDamagePercentage = 0;
    float HeadshotChancePercentage = 0;
    float StrongHeartPercentage = 0;
    float BloodthirstPercentage = 0;
    float SmartBoostPercentage = 0;
    float DodgeChancePercentage = 0;
    float MaxDodgeChancePercentage = 0;
    float KnockbackTime = 0;
    float KnockbackForce = 0;
    float MovementSpeed = 0;
    float AttackSpeed = 0;
};

struct EnemyDataParameters {
    int ID = 0;
    std::string Name;
    int HP = 0;
    float CriticalChance = 0;
    float CriticalDamagePercentage = 0;
    float SlowResistanceTime = 0;
    int XP = 0;
    int GoldToGive = 0;
    int HealChance = 0;
};

// Multipliers for an enemy's health and damage; 1 leaves them unchanged.
struct ScaleData {
    int ID = 0;
    float HpToScalePercentage = 0;
    float DamageToScalePercentage = 0;
};

struct MultiplierData {
    int ID = 0;
    float HealthMultiplier = 0;
    float DamageMultiplier = 0;
};

struct Multiplier {
    int ChapterIndex = 0;
    std::vector<MultiplierData> Enemies;
};

struct DynamicDifficultyParameters {
    int DifficultyLevel = 0;
    float Value = 0;
};

struct AbTestParameter {
    std::string CollectionName;
    int DatasetID = 0;
};

// Multipliers for the player's test group; 0 means not set.
struct ABTestData {
    int ID = 0;
    std::string Description;
    float EnemyHealthMultiplier = 0;
    float EnemyDamageMultiplier = 0;
    float PlayerHealthMultiplier = 0;
    float PlayerDamageMultiplier = 0;
    float EnemyBulletSpeedMultiplier = 0;
    float PlayerMovementSpeedMultiplier = 0;

    static float FactorOrOne(float factor) { return factor > 0 ? factor : 1; }
};

}  // namespace GamesparksData
