// Tables of levels, talents and skills.
#pragma once

#include <string>
#include <vector>

#include "game/Enumerations.h"

namespace GamesparksData {

// Cumulative experience for each level within a run; the second list applies to runs with doubled
// level-ups.
struct PlayerLevelUpParameters {
    int ID = 0;
    std::vector<int> XpParameters;
    std::vector<int> DoubleLevelUp;
};

struct LevelUpParameters {
    int Level = 0;
    int XpToNextLevel = 0;
};

struct TalentData {
    int ID = 0;
    std::string Name;
    std::string Description;
    float BaseValue = 0;
    float IncreasePerLevel = 0;
    Enumerations::TalentIncreaseType IncreaseType{};
};

struct TalentLevelCostParameters {
    int Level = 0;
    int Price = 0;
};

struct TalentLayoutData {
    int TalentEnum = 0;
    int TalentUIID = 0;
};

// Each skill uses only the values it needs, in percent, seconds or world units.
struct SkillData {
    float BaseDamageReduction = 0;
    float BaseAttackSpeedReduction = 0;
    float DamageToDealPercentage = 0;
    float TickInterval = 0;
    float Duration = 0;
    float DamageIncreasePercentage = 0;
    float AttackSpeedPercentage = 0;
    float HpIncreasePercentage = 0;
    float HealAmountPercentage = 0;
    float CriticalChanceIncreasePercentage = 0;
    float CriticalDamageIncreasePercentage = 0;
    float HeadshotChanceIncrease = 0;
    float DodgeChanceIncreasePercentage = 0;
    float SlowAmount = 0;
    float Radius = 0;
};

struct SkillParameters {
    int ID = 0;
    std::string Name;
    std::string Description;
    ::GamesparksData::SkillData SkillData;
};

struct PowerupColorData {
    int R = 0;
    int G = 0;
    int B = 0;
};

struct PowerupData {
    PowerupColorData Color;
    int ID = 0;
    int Tier = 0;
    std::string Description;
    std::string Name;
    int Price = 0;
};

struct ModificatorData {
    int ID = 0;
    float Value = 0;
};

struct ItemUpgradeParameters {
    int Level = 0;
    int Gold = 0;
    int Scrolls = 0;
};

}  // namespace GamesparksData
