#include "game/backend/GamesparksData.h"

#include "engine/StartOver.h"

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
