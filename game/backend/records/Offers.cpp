#include "game/backend/records/Offers.h"

#include "engine/Describe.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"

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

static bool IsPortal(const SpinningWheelRewardData& reward) {
    using enum GenericRewardType;
    return reward.RewardType == BadPortal || reward.RewardType == EpicBadPortal ||
           reward.RewardType == GoodPortal;
}

void SpinningWheelData::ReduceChanceForBonusLevels() {
    if (SpinningWheelDataGSBackup.empty()) SpinningWheelDataGSBackup = SpinningWheelDataGS;
    if (!IsSignedIn()) return;
    std::vector<SpinningWheelRewardData>& rewards =
        SpinningWheelDataGS[SpinningWheelType::PortalAndOther];
    float total = 0;
    for (SpinningWheelRewardData& reward : rewards)
        if (IsPortal(reward)) total += std::exchange(reward.Chance, 0);
    auto others = std::ranges::count_if(rewards, std::not_fn(IsPortal));
    for (SpinningWheelRewardData& reward : rewards)
        if (!IsPortal(reward)) reward.Chance += total / float(others);
}

void SpinningWheelData::ResetDictionary() {
    if (!SpinningWheelDataGSBackup.empty())
        SpinningWheelDataGS = std::exchange(SpinningWheelDataGSBackup, {});
}
