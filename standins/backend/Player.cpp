#include "standins/backend/Player.h"

#include <algorithm>

#include "engine/Describe.h"
#include "engine/Files.h"
#include "engine/Text.h"

using namespace backend;

DESCRIBE(StoredItem, void, ID, LocalID, Level, ItemType)
DESCRIBE(StoredBlueprints, void, ID, Count, ItemType)
DESCRIBE(ItemDrop, void, Item, LevelToDrop)
DESCRIBE(BlueprintDrop, void, Scroll, LevelToDrop)
DESCRIBE(RunLoot, void, Items, Scrolls)
DESCRIBE(ReachedChapter, void, Chapter, Stage)
DESCRIBE(BestLevel, void, ChapterIndex, Level)
DESCRIBE(ChapterPlays, void, ChapterIndex, PlayCount)
DESCRIBE(OwnedTalent, void, TalentUI, TalentID, TalentEnum, Level)
DESCRIBE(TalentPlace, void, TalentEnum, TalentUIID)
DESCRIBE(GiftWeek, void, NumberOfConsecutiveDays, RewardCollectTime, RewardUnlockStatus)
DESCRIBE(KeyCount, void, CrateType, Amount)
DESCRIBE(HuntPlays, void, PlayCount, LastPlayedTimestamp)
DESCRIBE(GoalProgress, void, ID, CurrentAmount)
DESCRIBE(QuestProgress, void, ID, CurrentGoalProgress, DailyQuestStatus)
DESCRIBE(ChestProgress, void, ChestID, Status)
DESCRIBE(QuestDay, void, DailyQuestsStartedTime, DailyQuestStatus, ProgressBarStatus)
DESCRIBE(WheelMilestones, void, WheelID, Status)
DESCRIBE(OfferPurchases, void, Offer, Amount)
DESCRIBE(ChallengePlays, void, ChallengeID, RemainingAmount)
DESCRIBE(Profile, void, MapProgress, HasCollectedFreeEnergy, Level, CurrentXP, UtcOffset,
         LastUnlockedTalentGroup, UnlockedTalents, LevelProgress, AcquiredTalents, TalentLayout,
         ChapterProgress, TakenMapRewards, Inventory, DisplayName, DisplayNameColor, Loadout,
         DynamicDifficulty, Scrolls, PlaythroughData, DailyGiftData, CrateKeys, LootDrop,
         EpicCrateNotificationTime, CommonCrateNotificationTime, CommonCrateRewardTimerStarted,
         EpicCrateRewardTimerStarted, Location, Language, HasFinishedTutorial, AccountCreated,
         BossHuntData, EloRating, Session, DailyQuestProgress, EnabledNightmareMode,
         CurrentNightmareModeIndex, WheelProgressRewardStatus, DailyShopPurchase, DailyShopTimer,
         DailyChallengeStatus, DailyChallengeVictoryStatus, DailyChallengeTimer, EnergyTimer,
         TicketTimer, IsPaying, StarterPackTimer, HasPurchasedStarterPack)
DESCRIBE(Balances, void, currency1, currency2, currency3, currency4, currency5)
DESCRIBE(HeldPayment, void, Currency, Amount, For, Offer, Chest, Challenge)
DESCRIBE(Memory, void, PlayerID, Clock, DeviceClock, IsSessionCounted, IssuedItems, EpicRolls,
         FirstGifts, GiftDate, HuntDate, LastLaunch, LastFights, LastEndOfRun, PaidCredits,
         MapItems, HasFreeEnergyGift, ChallengeTickets, PaidCommonItems, Held, Entry, Orders,
         Accounts, PasswordHash, SaltKey, ViKey)

namespace backend {

// Increase this when an older version of the game would lose or misread what this one stores.
static constexpr int Version = 1;

int Profile::TotalPlays() const {
    int total = 0;
    for (const ChapterPlays& chapter : PlaythroughData) total += chapter.PlayCount;
    return total;
}

int PlaysOf(const std::vector<ChapterPlays>& plays, int chapter) {
    auto found = std::ranges::find(plays, chapter, &ChapterPlays::ChapterIndex);
    return found == plays.end() ? 0 : found->PlayCount;
}

int Profile::TalentLevels() const {
    int total = 0;
    for (const OwnedTalent& talent : AcquiredTalents) total += talent.Level;
    return total;
}

StoredItem* Profile::FindItem(const std::string& localId) {
    auto found = std::ranges::find(Inventory, localId, &StoredItem::LocalID);
    return found == Inventory.end() ? nullptr : &*found;
}

int& Balances::operator[](Currency currency) {
    switch (currency) {
        case Currency::Diamond:
            return currency1;
        case Currency::Coins:
            return currency2;
        case Currency::Energy:
            return currency3;
        case Currency::ReviveRune:
            return currency4;
        case Currency::Ticket:
            break;
    }
    return currency5;
}

Json State::Write() const {
    return {{"Version", Version},
            {"Profile", WriteRecord(profile)},
            {"Balances", WriteRecord(balances)},
            {"Server", WriteRecord(memory)}};
}

static void Require(bool isFine, std::string_view what) {
    if (!isFine) throw JsonError(Text("the stored player has an invalid ", what));
}

template <class List, class Test>
static void RequireAll(const List& list, std::string_view what, Test isFine) {
    Require(std::ranges::all_of(list, isFine), what);
}

// Some devices start up in 1970, which is still 1969 west of Greenwich.
static bool IsValidTime(int64_t time) {
    static constexpr int64_t Year10000 = 253'402'300'800'000;
    return time > -Year10000 && time < Year10000;
}
static bool IsValidStatus(int status) {
    return status >= 0 && status <= int(RewardStatus::Collected);
}
static bool IsValidSlot(int slot) {
    return slot >= 0 && slot < SlotCount;
}
static bool IsValidItem(const StoredItem& item) {
    return IsValidSlot(item.ItemType) && item.Level >= 1 && !item.LocalID.empty();
}
static bool IsValidStack(const StoredBlueprints& stack) {
    return IsValidSlot(stack.ItemType) && stack.Count >= 0;
}

static bool IsValidPayment(const HeldPayment& payment) {
    return payment.Amount >= 0 && payment.Currency >= 0 &&
           payment.Currency <= int(Currency::Ticket);
}

static void CheckGifts(const GiftWeek& week) {
    const std::vector<int>& days = week.RewardUnlockStatus;
    Require(days.size() == 7 && std::ranges::all_of(days, IsValidStatus), "RewardUnlockStatus");
    Require(week.NumberOfConsecutiveDays >= 0 && week.NumberOfConsecutiveDays < 7,
            "NumberOfConsecutiveDays");
}

static void CheckBelongings(const Profile& profile) {
    RequireAll(profile.Inventory, "Inventory", IsValidItem);
    RequireAll(profile.Scrolls, "Scrolls", IsValidStack);
    RequireAll(profile.LootDrop.Items, "LootDrop",
               [](auto& drop) { return IsValidItem(drop.Item); });
    RequireAll(profile.LootDrop.Scrolls, "LootDrop",
               [](auto& drop) { return IsValidStack(drop.Scroll); });
    RequireAll(profile.CrateKeys, "CrateKeys", [](auto& keys) { return keys.Amount >= 0; });
    RequireAll(profile.AcquiredTalents, "AcquiredTalents",
               [](auto& talent) { return talent.TalentEnum >= 0 && talent.Level >= 1; });
}

static void CheckTimes(const Profile& profile, const Memory& memory) {
    for (int64_t time : {profile.EpicCrateNotificationTime, profile.CommonCrateNotificationTime,
                         profile.CommonCrateRewardTimerStarted, profile.EpicCrateRewardTimerStarted,
                         profile.AccountCreated, profile.BossHuntData.LastPlayedTimestamp,
                         profile.DailyQuestProgress.DailyQuestsStartedTime, profile.DailyShopTimer,
                         profile.DailyChallengeTimer, profile.EnergyTimer, profile.TicketTimer,
                         profile.StarterPackTimer, profile.DailyGiftData.RewardCollectTime,
                         memory.Clock, memory.DeviceClock})
        Require(IsValidTime(time), "time");
}

static void CheckRanges(const State& state) {
    const Profile& profile = state.profile;
    const Balances& balances = state.balances;
    Require(std::min({balances.currency1, balances.currency2, balances.currency3,
                      balances.currency4, balances.currency5}) >= 0,
            "balance");
    Require(!state.memory.PlayerID.empty(),
            "PlayerID");  // or the next sign-in would reset the player
    Require(profile.Level >= 1 && profile.CurrentXP >= 0, "Level or CurrentXP");
    Require(profile.MapProgress.Chapter >= 0, "MapProgress");
    Require(profile.UtcOffset >= -14 && profile.UtcOffset <= 14, "UtcOffset");
    CheckGifts(profile.DailyGiftData);
    CheckBelongings(profile);
    CheckTimes(profile, state.memory);
    RequireAll(state.memory.Held, "payment", IsValidPayment);
    Require(IsValidPayment(state.memory.Entry), "payment");
    const QuestDay& quests = profile.DailyQuestProgress;
    RequireAll(quests.DailyQuestStatus, "DailyQuestStatus",
               [](auto& quest) { return IsValidStatus(quest.DailyQuestStatus); });
    RequireAll(quests.ProgressBarStatus, "ProgressBarStatus",
               [](auto& chest) { return IsValidStatus(chest.Status); });
    RequireAll(profile.WheelProgressRewardStatus, "WheelProgressRewardStatus",
               [](auto& wheel) { return std::ranges::all_of(wheel.Status, IsValidStatus); });
}

State State::Read(const Json& json) {
    State state;
    if (json["Version"].Int() > Version)
        throw FileError("the progress was stored by a newer version of the game: please update it");
    if (!json["Version"].IsInteger() || !ReadRecord(state.profile, json["Profile"]) ||
        !ReadRecord(state.balances, json["Balances"]) || !ReadRecord(state.memory, json["Server"]))
        throw JsonError("not a stored player");
    CheckRanges(state);
    return state;
}

}  // namespace backend
