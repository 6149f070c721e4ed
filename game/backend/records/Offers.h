// Wheels, gifts, shops, events and challenges.
#pragma once

#include <string>
#include <vector>

#include "game/Enumerations.h"
#include "game/backend/records/Levels.h"

namespace GamesparksData {

struct RewardData {
    int RewardID = 0;
    int Amount = 0;
};

struct SpinningWheelRewardData {
    Enumerations::GenericRewardType RewardType{};
    int Amount = 0;
    float Chance = 0;
};

struct SpinningWheelData {
    std::string Name;
    Enumerations::SpinningWheelType SpinningWheelType{};
    std::vector<SpinningWheelRewardData> SpinningWheelRewards;

    // Called after a portal is won: the portals' chance goes to the portal wheel's other rewards.
    static void ReduceChanceForBonusLevels();
    static void ResetDictionary();  // restores their chances for the next run
};

struct MainSpinningWheelProgressRewards {
    int WheelID = 0;
    std::vector<RewardData> Rewards;
};

struct DayRewards {
    Enumerations::GenericRewardType DailyGiftRewardType{};
    int Amount = 0;
};

struct DailyGiftReward {
    int Day = 0;
    ::GamesparksData::DayRewards DayRewards;
};

struct DailyShopOffer {
    int Price = 0;
    int DailyAvailableAmount = 0;
    Enumerations::CurrencyType CurrencyType{};
    Enumerations::GenericRewardType RewardType{};
    int Amount = 0;
};

struct DailyShopProduct {
    int ProductID = 0;
    std::vector<DailyShopOffer> Offers;
};

struct CoinPackData {
    int CoinPack = 0;
    std::string Description;
    int Price = 0;
    int Value = 0;
};

struct EventBuyIn {
    Enumerations::CurrencyType CurrencyType{};
    int Amount = 0;
};

struct EventReward {
    Enumerations::GenericRewardType RewardType{};
    int Amount = 0;
};

// A timed or multiplayer run with its own levels, and rewards by finishing place.
struct EventParameters {
    int ID = 0;
    std::string Name;
    std::string Pool;
    int LevelFrameConfig = 0;
    int CoinsForThisEvent = 0;
    std::string Description;
    std::vector<EventReward> Rewards;
    bool ActivateTalents = false;
    int NumberOfPlayers = 0;
    EventBuyIn BuyIn;
    std::vector<LevelData> Levels;
    int CharacterLevelUpParametersID = 0;
};

struct EventUnlockData {
    int EventID = 0;
    int UnlockAfterLevel = 0;
};

struct DailyEventData {
    int ID = 0;
    bool IsActive = false;
};

struct DailyEvents {
    std::string Name;
    std::vector<DailyEventData> Events;
};

struct DailyChallengeReward {
    bool IsMainReward = false;
    Enumerations::GenericRewardType RewardType{};
    int Amount = 0;
};

struct DailyChallenge {
    int ID = 0;
    bool IsChallengeActive = false;
    std::vector<LevelSequence> LevelSequences;
    std::vector<DailyChallengeReward> Rewards;
    int CharacterLevelUpParametersID = 0;
    std::vector<int> EnemyScale;
    int FrameConfigurationID = 0;
    std::string PoolTag;
    bool UseDefaultPlayer = false;
};

struct DailyQuestProgressBarGamesparks {
    int ChestID = 0;
    int ChestReward = 0;
};

}  // namespace GamesparksData
