// Prices, limits and timers shared by all players, and the keys of the encrypted storage.
#pragma once

#include <map>

#include "game/backend/records/Offers.h"

struct BackendReply;

namespace GamesparksData {

struct RefillTime {
    int Minutes = 0;
    float Seconds = 0;
};

struct GameSettingsData {
    bool ShowStarterPack = false;
    int MaximumEnergyAmount = 0;
    float WatchAdChance = 0;
    int OneDiamondValueInCoins = 0;
    int TicketPriceInDiamonds = 0;
    // Prices in diamonds, by the amount bought.
    std::map<int, int> ReviveRunePrices, DailyShopRunePrices, DailyShopTicketPrices, EnergyPrices;
    int CommonItemPrice = 0;                                 // in diamonds
    int VideoCoins = 0, VideoDiamonds = 0, VideoEnergy = 0;  // rewards for watching a video
    int CommonCratePrice = 0;
    int CommonCratePrice_2 = 0;
    int EpicCratePrice = 0;
    int EpicCratePrice_2 = 0;
    int EpicCratePrice_3 = 0;
    int EpicCratePackPrice = 0;
    int MaximumTicketAmount = 0;
    std::vector<CoinPackData> CoinPacks;
    int CommonCrateRewardInHours = 0;
    int EpicCrateRewardInHours = 0;
    int BossHuntPrice = 0;
    int EloRatingIncrease = 0;
    int EloRatingDecrease = 0;
    int DailyChallengesPerTicket = 0;
    std::string LatestAppVersion;
    RefillTime EnergyRewardTimer;  // time to refill one unit of energy

    static inline std::string PasswordHash, ViKey, SaltKey;

    static void LoadGameSettingsResponse(const BackendReply& reply);
    static void GetServerTimeResponse(const BackendReply& reply);  // the reply to "GET_SERVER_TIME"
};

}  // namespace GamesparksData
