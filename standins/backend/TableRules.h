// The list of tables, and the references between them.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

namespace backend {

struct Table {
    const char* name;
    const char* list;  // empty if the document has none
    const char* key;   // unique within the list; empty if there is none
};

inline constexpr Table tables[] = {
    {"GameSettings", "", ""},
    {"CollectionABTest", "CollectionAbTestParameters", "CollectionName"},
    {"CharacterParameters", "CharacterParameters", "ID"},
    {"CharacterLevelUpParameters", "PlayerLevelUpParameters", "ID"},
    {"EnemyParameters", "Parameters", "ID"},
    {"CHAPTERPARAMETERS", "", ""},
    {"SkillParameters", "Skills", "ID"},
    {"TalentParameters", "Talents", "ID"},
    {"TalentLevelCostParameters", "TalentCosts", "Level"},
    {"UserLevelUpParameters", "Parameters", "Level"},
    {"ITEMS", "ItemsList", "ID"},
    {"TrapParameters", "Parameters", "ID"},
    {"ItemUpgradeParameters", "Parameters", "Level"},
    {"SpinningWheelParameters", "SpinningWheelData", "SpinningWheelType"},
    {"EventParameters", "Events", "ID"},
    {"BonusLevelCrateDropParameters", "Crates", "ID"},
    {"ABTestParameters", "ABTests", "ID"},
    {"EnemyScaleData", "ScaleData", "ID"},
    {"EnemyHealData", "HealData", "ID"},
    {"WeatherDataConfiguration", "WeatherData", "ID"},
    {"DailyGiftRewards", "DailyGiftRewards", "Day"},
    {"EnemyHealthDamageMultiplier", "Multipliers", "ChapterIndex"},
    {"EventUnlockParameters", "EventParameters", "EventID"},
    {"PowerupConfiguration", "Powerups", "ID"},
    {"DynamicDifficultyParameters", "Parameters", "DifficultyLevel"},
    {"Modificators", "Modificators", "ID"},
    {"MainSpinningWheel", "SpinningWheelData", "WheelID"},
    {"DAILYCHALLENGES", "DailyChallenges", "ID"},
    {"DailyQuestRewards", "QuestRewards", "ID"},
    {"DailyQuestGoals", "QuestGoals", "ID"},
    {"DailyQuests", "Quests", "ID"},
    {"DailyQuestProgressBar", "ChestRewards", "ChestID"},
    {"NightmareModeSpinningWheel", "NightmareModeSpinningWheels", ""},
    {"MainSpinningWheelProgressRewards", "RewardData", "WheelID"},
    {"MapData", "Chapters", "OrderNumber"},
    {"DAILYEVENTS", "EventSequences", "Name"},
    {"DailyShopProducts", "Products", "ProductID"},
    {"DAILYSHOP", "", ""},
};

// The client discards the whole table if one of these integers is missing.
inline constexpr const char* neededNumbers[][2] = {
    {"TalentParameters", "MaxLevel"},
    {"UserLevelUpParameters", "XpPerSession"},
    {"MainSpinningWheel", "BaseCoinsPerSegment"},
    {"MainSpinningWheel", "CoinIncreasePerSegment"},
    {"MapData", "BaseCoinsPerChapter"},
    {"MapData", "CoinIncreasePerChapter"},
    {"DAILYSHOP", "ActiveOffer"},
};

// Fields that refer to a record in another table. Lists along the path are traversed.
struct Reference {
    const char* from;
    const char* field;
    const char* to;
    int none;  // the value that means "no record"
};

inline constexpr Reference references[] = {
    {"MapData", "Chapters.CharacterLevelUpID", "CharacterLevelUpParameters", 0},
    {"MapData", "Chapters.Levels.ScaleID", "EnemyScaleData", 0},
    {"EventParameters", "Events.CharacterLevelUpParametersID", "CharacterLevelUpParameters", -1},
    {"EventParameters", "Events.Levels.ScaleID", "EnemyScaleData", 0},
    {"DAILYCHALLENGES", "DailyChallenges.CharacterLevelUpParametersID",
     "CharacterLevelUpParameters", -1},
    {"DAILYCHALLENGES", "DailyChallenges.LevelSequences.Levels.ScaleID", "EnemyScaleData", 0},
    {"BonusLevelCrateDropParameters", "Crates.ID", "EnemyParameters", 0},
    {"EnemyHealthDamageMultiplier", "Multipliers.ChapterIndex", "MapData", 0},
    {"EnemyHealthDamageMultiplier", "Multipliers.Enemies.ID", "EnemyParameters", 0},
    {"EventUnlockParameters", "EventParameters.EventID", "EventParameters", 0},
    {"DAILYEVENTS", "EventSequences.Events.ID", "EventParameters", 0},
    {"DailyQuestGoals", "QuestGoals.EnemyID", "EnemyParameters", -1},
    {"DailyQuestGoals", "QuestGoals.WheelID", "MapData", -1},
    {"DailyQuestGoals", "QuestGoals.EventID", "EventParameters", -1},
    {"DailyQuestGoals", "QuestGoals.ChallengeID", "DAILYCHALLENGES", -1},
    {"DailyQuestGoals", "QuestGoals.TalentID", "TalentParameters", -1},
    {"DailyQuestGoals", "QuestGoals.EquipmentID", "ITEMS", -1},
    {"DailyQuests", "Quests.Goals.values", "DailyQuestGoals", 0},
    {"DailyQuests", "Quests.Rewards.values", "DailyQuestRewards", 0},
    {"DailyQuestProgressBar", "ChestRewards.ChestReward", "DailyQuestRewards", 0},
    {"MainSpinningWheelProgressRewards", "RewardData.Rewards.RewardID", "DailyQuestRewards", 0},
    {"DAILYSHOP", "ActiveOffer", "DailyShopProducts", 0},
    {"ITEMS", "ItemsList.upgradedItemID", "ITEMS", 0},
};

// Records that the game's code refers to by ID.
struct Needed {
    const char* table;
    std::vector<int> ids;
};

inline std::vector<int> IdRange(int first, int last) {
    std::vector<int> numbers;
    for (int i = first; i <= last; ++i) numbers.push_back(i);
    return numbers;
}

inline const std::vector<Needed>& NeededRecords() {
    static const std::vector<Needed> needed{
        {"EnemyParameters", {10, 13, 16, 84}},
        {"SkillParameters", IdRange(1, 27)},
        {"Modificators", IdRange(1, 8)},
        {"DynamicDifficultyParameters", {0, 1, 4}},
        {"ABTestParameters", {1}},
        {"EventParameters", {6}},
        {"DAILYCHALLENGES", IdRange(1, 6)},
        {"SpinningWheelParameters", IdRange(0, 5)},
        {"DailyGiftRewards", IdRange(0, 6)},
        {"TalentParameters", IdRange(1, 14)},
    };
    return needed;
}

// Tables that are read step by step, so that a gap would cut them short.
inline constexpr Table sequentialTables[] = {
    {"TalentLevelCostParameters", "TalentCosts", "Level"},
    {"UserLevelUpParameters", "Parameters", "Level"},
    {"ItemUpgradeParameters", "Parameters", "Level"},
    {"MapData", "Chapters", "OrderNumber"},
};

// Texts that screens look up by a record's number or name: table, field, and what comes before and
// after the field's value in the text's key.
inline constexpr const char* texts[][4] = {
    {"TalentParameters", "Talents.ID", "Talent_", ""},
    {"TalentParameters", "Talents.ID", "Talent_", "_Name"},
    {"EventParameters", "Events.ID", "Event_", ""},
    {"EventParameters", "Events.ID", "Event_", "_Name"},
    {"DAILYCHALLENGES", "DailyChallenges.ID", "Challenge_", "_Name"},
    {"PowerupConfiguration", "Powerups.ID", "Powerup_", ""},
    {"DailyQuestGoals", "QuestGoals.ID", "Daily_QM", ""},
    {"ITEMS", "ItemsList.LocalizationID", "Item_", "_Name"},
    {"ITEMS", "ItemsList.LocalizationID", "Item_", "_Description"},
    {"SkillParameters", "Skills.Name", "", "_Name"},
    {"SkillParameters", "Skills.Name", "", "_Description"},
};

inline const std::map<std::string, std::set<std::string>>& StatFunctions() {
    static const std::map<std::string, std::set<std::string>> functions{
        {"AttackSpeed",
         {"IncreaseStatByPercentage", "ReduceStatByPercentage", "IncreaseStatByPercentageCoop"}},
        {"CoinsStat", {"IncreaseCoinsGatheredFromEnemies"}},
        {"CriticalChanceStat", {"IncreaseStatPercentageBy", "ReduceStatPercentageBy"}},
        {"CriticalDamageStat", {"IncreaseStatPercentageBy", "ReduceStatPercentageBy"}},
        {"DamageStat",
         {"IncreaseStat", "IncreaseStatByPercentage", "ReduceStatByPercentage",
          "IncreaseStatByPercentageCoop"}},
        {"DodgeStat", {"IncreasePercentage"}},
        {"DropStat", {"IncreaseScrollAndItemDropChance"}},
        {"ExperienceStat", {"IncreaseXPReceivedFromEnemies"}},
        {"HealthStat", {"IncreaseStat", "IncreaseStatByPercentage", "IncreaseMedKitHealing"}},
        {"KnockbackStat", {"IncreaseKnockbackByValue"}},
        {"MovementStat", {"IncreaseMovementStat"}},
        {"ResistanceFromAttacks",
         {"ReduceRangedDamage", "ReduceMeleeDamage", "ReduceFireDamage", "ReducePoisonDamage",
          "ReduceIceDamage", "ReduceObstaclesDamage", "ReduceSlowDamage", "ReduceCollisionDamage",
          "ReduceCriticalDamage", "ReduceMeleeDamageCOOP", "ReduceRangedDamageCOOP"}},
        {"SkillStat",
         {"ImproveSkill_InvincibilityShield",
          "ImproveSkill_DiagonalBullet",
          "ImproveSkill_Shockwave",
          "ImproveSkill_ShockwaveFire",
          "ImproveSkill_AllShockwaves",
          "ImproveSkill_AllOrbs",
          "ImproveSkill_ReturnFire",
          "ImproveSkill_FireBullet",
          "ImproveSkill_Critical",
          "ImproveSkill_Headshot",
          "ImproveSkill_Bloodthirst",
          "ImproveSkill_Adrenaline",
          "ImproveSkill_KillingSteps",
          "AddSkill_DoubleBarrel",
          "AddSkill_Ricochet",
          "AddSkill_Mulitshot",
          "AddSkill_DiagonalBullet",
          "AddSkill_InvincibilityStar",
          "AddSkill_Shield",
          "AddSkill_Dodge",
          "AddSkill_Bloodthirst",
          "AddSkill_FireBullet",
          "AddSkill_Critical",
          "AddSkill_LightningCoop",
          "AddSkill_Adrenalin"}},
    };
    return functions;
}

}  // namespace backend
