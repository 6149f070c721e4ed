#include "game/backend/records/GameSettingsData.h"

#include "engine/Describe.h"

DESCRIBE(GamesparksData::RefillTime, void, Minutes, Seconds)
DESCRIBE(GamesparksData::GameSettingsData, void, ShowStarterPack, MaximumEnergyAmount,
         WatchAdChance, OneDiamondValueInCoins, TicketPriceInDiamonds, ReviveRunePrices,
         DailyShopRunePrices, DailyShopTicketPrices, EnergyPrices, CommonItemPrice, VideoCoins,
         VideoDiamonds, VideoEnergy, CommonCratePrice, CommonCratePrice_2, EpicCratePrice,
         EpicCratePrice_2, EpicCratePrice_3, EpicCratePackPrice, MaximumTicketAmount, CoinPacks,
         CommonCrateRewardInHours, EpicCrateRewardInHours, BossHuntPrice, EloRatingIncrease,
         EloRatingDecrease, DailyChallengesPerTicket, LatestAppVersion, EnergyRewardTimer)
