#include "standins/backend/Player.h"

#include <algorithm>

#include "engine/Describe.h"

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
DESCRIBE(Memory, void, PlayerID, Clock, IsSessionCounted, IssuedItems, EpicRolls, FirstGifts,
         LastLaunch, LastEndOfRun, HasFreeEnergyGift, ChallengeTickets, PaidCommonItems, Orders,
         PasswordHash, SaltKey, ViKey)

namespace backend {

static constexpr int Version = 1;

int Profile::TotalPlays() const {
    int total = 0;
    for (const ChapterPlays& chapter : PlaythroughData) total += chapter.PlayCount;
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

State State::Read(const Json& json) {
    State state;
    if (json["Version"].Int() != Version) throw JsonError("stored by another version of the game");
    if (!ReadRecord(state.profile, json["Profile"]) ||
        !ReadRecord(state.balances, json["Balances"]) || !ReadRecord(state.memory, json["Server"]))
        throw JsonError("not a stored player");
    return state;
}

}  // namespace backend
