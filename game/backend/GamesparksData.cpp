#include "game/backend/GamesparksData.h"

#include "engine/StartOver.h"

namespace GamesparksData {
decltype(PlayerID) PlayerID;
decltype(GameSettingsGS) GameSettingsGS;
decltype(PlayerData) PlayerData;
decltype(EnemyDataGS) EnemyDataGS;
decltype(TrapDataGS) TrapDataGS;
decltype(CharacterData) CharacterData;
decltype(SkillDataGS) SkillDataGS;
decltype(TalentDataGS) TalentDataGS;
decltype(UserLevelUpParametersGS) UserLevelUpParametersGS;
decltype(TalentLevelCostParametersGS) TalentLevelCostParametersGS;
decltype(ItemUpgradeParametersGS) ItemUpgradeParametersGS;
decltype(HighestItemLevels) HighestItemLevels;
decltype(ItemDataGS) ItemDataGS;
decltype(SpinningWheelDataGS) SpinningWheelDataGS;
decltype(SpinningWheelDataGSBackup) SpinningWheelDataGSBackup;
decltype(EventParametersGS) EventParametersGS;
decltype(BonusLevelCratesGS) BonusLevelCratesGS;
decltype(ABTestsGS) ABTestsGS;
decltype(ActiveABTest) ActiveABTest;
decltype(ScaleDataGS) ScaleDataGS;
decltype(HealDataGS) HealDataGS;
decltype(WeatherConfigurationDataGS) WeatherConfigurationDataGS;
decltype(DailyGiftRewardsGS) DailyGiftRewardsGS;
decltype(EnemyHealthDamageMultipliersGS) EnemyHealthDamageMultipliersGS;
decltype(EventUnlockParametersGS) EventUnlockParametersGS;
decltype(PowerUpConfigurationDataGS) PowerUpConfigurationDataGS;
decltype(PowerupPricesGS) PowerupPricesGS;
decltype(CharacterLevelUpParametersGS) CharacterLevelUpParametersGS;
decltype(CollectionAbTestParametersGS) CollectionAbTestParametersGS;
decltype(DynamicDifficultyParametersGS) DynamicDifficultyParametersGS;
decltype(ModificatorDataGS) ModificatorDataGS;
decltype(DailyChallengesGS) DailyChallengesGS;
decltype(DailyQuestRewardsGS) DailyQuestRewardsGS;
decltype(DailyQuestGoalsGS) DailyQuestGoalsGS;
decltype(DailyQuestsGS) DailyQuestsGS;
decltype(DailyQuestProgressBarGS) DailyQuestProgressBarGS;
decltype(MainSpinningWheelProgressRewardsGS) MainSpinningWheelProgressRewardsGS;
decltype(ChapterDataGS) ChapterDataGS;
decltype(DailyEventsGS) DailyEventsGS;
decltype(DailyShopProductsGS) DailyShopProductsGS;
}  // namespace GamesparksData

STARTS_OVER(GamesparksData, PlayerID, ServerTime, GameSettingsGS, PlayerData, SpentAmountOfDiamonds,
            SecondsPassedForEnergyTimer, SecondsPassedForTicketTimer, EnemyDataGS, TrapDataGS,
            CharacterData, SkillDataGS, TalentDataGS, UserLevelUpParametersGS,
            TalentLevelCostParametersGS, ItemUpgradeParametersGS, HighestItemLevels,
            ExperiencePerLevel, ItemDataGS, SpinningWheelDataGS, SpinningWheelDataGSBackup,
            EventParametersGS, BonusLevelCratesGS, ABTestsGS, ActiveABTest, ScaleDataGS, HealDataGS,
            WeatherConfigurationDataGS, DailyGiftRewardsGS, EnemyHealthDamageMultipliersGS,
            EventUnlockParametersGS, PowerUpConfigurationDataGS, PowerupPricesGS,
            CharacterLevelUpParametersGS, CollectionAbTestParametersGS,
            DynamicDifficultyParametersGS, ModificatorDataGS, DailyChallengesGS,
            DailyQuestRewardsGS, DailyQuestGoalsGS, DailyQuestsGS, DailyQuestProgressBarGS,
            MainSpinningWheelProgressRewardsGS, ChapterDataGS, DailyEventsGS, DailyShopProductsGS,
            ActiveOffer)
STARTS_OVER(GamesparksData::TalentStats, MaxLevel)
STARTS_OVER(GamesparksData::UserLevelUpParameters, XpPerSession)
STARTS_OVER(GamesparksData::MainSpinningWheel, BaseCoinsPerSegment, CoinIncreasePerSegment)
STARTS_OVER(GamesparksData::MapData, BaseCoinPerChapter, CoinIncreasePerChapter)
