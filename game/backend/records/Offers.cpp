#include "game/backend/records/Offers.h"

#include "engine/Describe.h"

using namespace GamesparksData;

DESCRIBE(RewardData, void, RewardID, Amount)
DESCRIBE(SpinningWheelRewardData, void, RewardType, Amount, Chance)
DESCRIBE(SpinningWheelData, void, Name, SpinningWheelType, SpinningWheelRewards)
DESCRIBE(MainSpinningWheelProgressRewards, void, WheelID, Rewards)
DESCRIBE(DayRewards, void, DailyGiftRewardType, Amount)
DESCRIBE(DailyGiftReward, void, Day, DayRewards)
DESCRIBE(DailyShopOffer, void, Price, DailyAvailableAmount, CurrencyType, RewardType, Amount)
DESCRIBE(DailyShopProduct, void, ProductID, Offers)
DESCRIBE(CoinPackData, void, CoinPack, Description, Price, Value)
DESCRIBE(EventBuyIn, void, CurrencyType, Amount)
DESCRIBE(EventReward, void, RewardType, Amount)
DESCRIBE(EventParameters, void, ID, Name, Pool, LevelFrameConfig, CoinsForThisEvent, Description,
         Rewards, ActivateTalents, NumberOfPlayers, BuyIn, Levels, CharacterLevelUpParametersID)
DESCRIBE(EventUnlockData, void, EventID, UnlockAfterLevel)
DESCRIBE(DailyEventData, void, ID, IsActive)
DESCRIBE(DailyEvents, void, Name, Events)
DESCRIBE(DailyChallengeReward, void, IsMainReward, RewardType, Amount)
DESCRIBE(DailyChallenge, void, ID, IsChallengeActive, LevelSequences, Rewards,
         CharacterLevelUpParametersID, EnemyScale, FrameConfigurationID, PoolTag, UseDefaultPlayer)
DESCRIBE(DailyQuestProgressBarGamesparks, void, ChestID, ChestReward)
