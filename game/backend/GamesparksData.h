// All data from the backend: the profile, the server time, the settings and the tables. Filled by
// the load chain, updated by replies, read everywhere. Tables are empty until they are loaded, so
// check IsSignedIn() first.
#pragma once

#include <map>
#include <memory>

#include "game/backend/records/Characters.h"
#include "game/backend/records/GameSettingsData.h"
#include "game/backend/records/Hazards.h"
#include "game/backend/records/Levels.h"
#include "game/backend/records/Offers.h"
#include "game/backend/records/Profile.h"
#include "game/backend/records/Progress.h"

class Item;
class Quest;
class QuestGoal;
class QuestReward;

namespace GamesparksData {

// Defined in GamesparksData.cpp: as inline variables they added two seconds to the compile time of
// every source file that includes this.
extern std::string PlayerID;
inline int64_t ServerTime = 0;  // milliseconds since 1970
extern GameSettingsData GameSettingsGS;
extern UserData PlayerData;
inline int SpentAmountOfDiamonds = 0;  // reserved for power-ups until the run starts
inline int SecondsPassedForEnergyTimer = 0;
inline int SecondsPassedForTicketTimer = 0;

extern std::map<int, EnemyDataParameters> EnemyDataGS;
extern std::map<int, TrapParameters> TrapDataGS;
extern std::map<int, CharacterParametersData> CharacterData;
extern std::map<int, SkillParameters> SkillDataGS;
extern std::map<int, TalentData> TalentDataGS;
extern std::map<int, LevelUpParameters> UserLevelUpParametersGS;
extern std::map<int, TalentLevelCostParameters> TalentLevelCostParametersGS;
extern std::map<int, ItemUpgradeParameters> ItemUpgradeParametersGS;
extern std::vector<int> HighestItemLevels;  // by rarity
inline int ExperiencePerLevel = 0;          // from the older chapter table
extern std::map<int, std::shared_ptr<Item>> ItemDataGS;
extern std::map<SpinningWheelType, std::vector<SpinningWheelRewardData>> SpinningWheelDataGS;
extern std::map<SpinningWheelType, std::vector<SpinningWheelRewardData>> SpinningWheelDataGSBackup;
extern std::map<int, EventParameters> EventParametersGS;
extern std::map<int, BonusLevelCrateDropParameters> BonusLevelCratesGS;
extern std::map<int, ABTestData> ABTestsGS;
extern ABTestData ActiveABTest;
extern std::map<int, ScaleData> ScaleDataGS;
extern std::map<int, HealData> HealDataGS;
extern std::map<int, WeatherConfigurationData> WeatherConfigurationDataGS;
extern std::map<int, DailyGiftReward> DailyGiftRewardsGS;
extern std::map<int, Multiplier> EnemyHealthDamageMultipliersGS;
extern std::map<int, EventUnlockData> EventUnlockParametersGS;
extern std::map<int, PowerupData> PowerUpConfigurationDataGS;
extern std::vector<int> PowerupPricesGS;
extern std::map<int, PlayerLevelUpParameters> CharacterLevelUpParametersGS;
extern std::map<std::string, AbTestParameter> CollectionAbTestParametersGS;
extern std::map<int, DynamicDifficultyParameters> DynamicDifficultyParametersGS;
extern std::map<int, ModificatorData> ModificatorDataGS;
extern std::map<int, DailyChallenge> DailyChallengesGS;
extern std::map<int, std::shared_ptr<QuestReward>> DailyQuestRewardsGS;
extern std::map<int, std::shared_ptr<QuestGoal>> DailyQuestGoalsGS;
extern std::map<int, std::shared_ptr<Quest>> DailyQuestsGS;
extern std::map<int, DailyQuestProgressBarGamesparks> DailyQuestProgressBarGS;
extern std::map<int, MainSpinningWheelProgressRewards> MainSpinningWheelProgressRewardsGS;
extern std::map<int, ChapterData> ChapterDataGS;
extern std::map<std::string, DailyEvents> DailyEventsGS;
extern std::map<int, DailyShopProduct> DailyShopProductsGS;
inline int ActiveOffer = 0;
// Single values that come with the tables.
struct TalentStats {
    static inline int MaxLevel = 0;
};
struct UserLevelUpParameters {
    static inline int XpPerSession = 0;
};
struct MainSpinningWheel {
    static inline int BaseCoinsPerSegment = 0, CoinIncreasePerSegment = 0;
};
struct MapData {
    static inline int BaseCoinPerChapter = 0, CoinIncreasePerChapter = 0;
};

// Tables that arrive during the first-run tutorial are held as text. Called at its end, this stores
// and parses them, then resumes loading where it paused.
void ConvertAndSaveAllData();

}  // namespace GamesparksData
