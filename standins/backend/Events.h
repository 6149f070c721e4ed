// All events the client can send. Each handler validates the request, changes the state and returns
// the reply's "RESPONSE" (null for none). A Refusal leaves the state unchanged.
#pragma once

#include <string_view>

#include "standins/backend/Call.h"

namespace backend {

using Handler = Json (*)(Call&);
Handler FindEvent(std::string_view name);  // null if there is no such event

// Collections.cpp
Json LoadCollection(Call& call);
Json CheckCollection(Call& call);

// Session.cpp
Json LoadPlayer(Call& call);
Json GetServerTime(Call& call);
Json SetLanguage(Call& call);
Json SetDisplayName(Call& call);
Json SetNameColor(Call& call);
Json SetInitialName(Call& call);
Json FinishTutorial(Call& call);

// Currencies.cpp
Json CreditCurrency(Call& call);
Json DebitCurrency(Call& call);
Json ConvertCurrency(Call& call);
Json HasCurrency(Call& call);

// Refills.cpp
Json GetRewardTimers(Call& call);
Json CalculateTimeRewards(Call& call);
Json TakeFreeEnergy(Call& call);

// Runs.cpp
Json UpdateLoadout(Call& call);
Json DropLoot(Call& call);
Json DropFirstGifts(Call& call);
Json SetDynamicDifficulty(Call& call);
Json EndRun(Call& call);
Json CreditExperience(Call& call);
Json SaveMapReward(Call& call);
Json SaveChapterProgress(Call& call);

// Items.cpp
Json AddToInventory(Call& call);
Json AddBlueprints(Call& call);
Json LevelUpItem(Call& call);
Json LevelUpItemFree(Call& call);
Json FuseItems(Call& call);
Json RollCommonCrateItem(Call& call);
Json RollEpicCrateItem(Call& call);
Json RollCommonItem(Call& call);
Json RollBlueprint(Call& call);
Json RollBlueprints(Call& call);

// Crates.cpp
Json BuyVirtualGood(Call& call);
Json CreditCrateKey(Call& call);
Json CreditCrateKeyOnly(Call& call);
Json SetCrateNotification(Call& call);

// Talents.cpp
Json AddTalent(Call& call);
Json LevelUpTalent(Call& call);
Json SaveTalentLayout(Call& call);

// Quests.cpp
Json GenerateQuests(Call& call);
Json UpdateQuestProgress(Call& call);
Json CompleteQuest(Call& call);
Json CollectQuestReward(Call& call);
Json MarkProgressChestReady(Call& call);
Json CollectProgressChest(Call& call);

// Gifts.cpp
Json UnlockNextGift(Call& call);
Json ClaimGift(Call& call);
bool HasGift(const Call& call);  // whether today's can still be claimed

// Shop.cpp
Json ResetDailyShop(Call& call);
Json BuyDailyOffer(Call& call);
Json SetStarterPackTimer(Call& call);
Json MarkStarterPackBought(Call& call);
Json ConfirmPurchase(Call& call);
Json ContentsOf(const GoodsRow& pack);  // null unless it contains items or blueprints

// Modes.cpp
Json PrepareWheelMilestones(Call& call);
Json SetWheelMilestone(Call& call);
Json ResetChallenges(Call& call);
Json PlayChallenge(Call& call);
Json RefreshChallenge(Call& call);
Json WinChallenge(Call& call);
Json CanPlayEvent(Call& call);
Json PlayBossHunt(Call& call);
Json ResetBossHunt(Call& call);
Json RefundEntryFee(Call& call);
Json EnableNightmareMode(Call& call);

// Developer.cpp
Json UnlockAllChapters(Call& call);
Json UnlockAllItems(Call& call);
Json ResetPlayer(Call& call);
Json CreditMultipleCurrencies(Call& call);
Json CheatChapter(Call& call);

}  // namespace backend
