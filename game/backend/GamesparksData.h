// Everything that the backend feeds the game: the profile, the clock, the settings and the tables.
// Filled once by the load chain, replaced by replies, read from everywhere. A table is empty until
// it is loaded: ask IsSignedIn() first.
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

inline std::string PlayerID;
inline int64_t ServerTime = 0;  // milliseconds since 1970
inline GameSettingsData GameSettingsGS;
inline UserData PlayerData;
inline int SpentAmountOfDiamonds = 0;  // set aside for power-ups, until the run begins
inline int SecondsPassedForEnergyTimer = 0;
inline int SecondsPassedForTicketTimer = 0;

inline std::map<int, EnemyDataParameters> EnemyDataGS;
inline std::map<int, TrapParameters> TrapDataGS;
inline std::map<int, CharacterParametersData> CharacterData;
inline std::map<int, SkillParameters> SkillDataGS;
inline std::map<int, TalentData> TalentDataGS;
inline std::map<int, LevelUpParameters> UserLevelUpParametersGS;
inline std::map<int, TalentLevelCostParameters> TalentLevelCostParametersGS;
inline std::map<int, ItemUpgradeParameters> ItemUpgradeParametersGS;
inline std::vector<int> HighestItemLevels;  // by rarity
inline int ExperiencePerLevel = 0;          // of the older chapter table
inline std::map<int, std::shared_ptr<Item>> ItemDataGS;
inline std::map<SpinningWheelType, std::vector<SpinningWheelRewardData>> SpinningWheelDataGS;
inline std::map<SpinningWheelType, std::vector<SpinningWheelRewardData>> SpinningWheelDataGSBackup;
inline std::map<int, EventParameters> EventParametersGS;
inline std::map<int, BonusLevelCrateDropParameters> BonusLevelCratesGS;
inline std::map<int, ABTestData> ABTestsGS;
inline ABTestData ActiveABTest;
inline std::map<int, ScaleData> ScaleDataGS;
inline std::map<int, HealData> HealDataGS;
inline std::map<int, WeatherConfigurationData> WeatherConfigurationDataGS;
inline std::map<int, DailyGiftReward> DailyGiftRewardsGS;
inline std::map<int, Multiplier> EnemyHealthDamageMultipliersGS;
inline std::map<int, EventUnlockData> EventUnlockParametersGS;
inline std::map<int, PowerupData> PowerUpConfigurationDataGS;
inline std::vector<int> PowerupPricesGS;
inline std::map<int, PlayerLevelUpParameters> CharacterLevelUpParametersGS;
inline std::map<std::string, AbTestParameter> CollectionAbTestParametersGS;
inline std::map<int, DynamicDifficultyParameters> DynamicDifficultyParametersGS;
inline std::map<int, ModificatorData> ModificatorDataGS;
inline std::map<int, DailyChallenge> DailyChallengesGS;
inline std::map<int, std::shared_ptr<QuestReward>> DailyQuestRewardsGS;
inline std::map<int, std::shared_ptr<QuestGoal>> DailyQuestGoalsGS;
inline std::map<int, std::shared_ptr<Quest>> DailyQuestsGS;
inline std::map<int, DailyQuestProgressBarGamesparks> DailyQuestProgressBarGS;
inline std::map<int, MainSpinningWheelProgressRewards> MainSpinningWheelProgressRewardsGS;
inline std::map<int, ChapterData> ChapterDataGS;
inline std::map<std::string, DailyEvents> DailyEventsGS;
inline std::map<int, DailyShopProduct> DailyShopProductsGS;
inline int ActiveOffer = 0;

// Single numbers that stand beside the tables.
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

// Tables that arrive during the first-run tutorial wait as texts. At its end this stores and reads
// them, and goes on with loading where it has paused.
void ConvertAndSaveAllData();

}  // namespace GamesparksData
