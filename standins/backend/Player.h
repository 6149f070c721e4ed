// What the backend stores about the player. The client reads the profile under these field names.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Json.h"

namespace backend {

enum class Currency { Diamond, Coins, Energy, ReviveRune, Ticket };
enum Slot { Head, Hands, Necklace, Chest, Legs, Weapon, SlotCount };
enum class Crate { Common, Epic };
enum class RewardStatus { Inactive, ReadyToCollect, Collected };

inline constexpr int64_t Hour = 3'600'000;  // all times are in milliseconds
inline constexpr int64_t None = -1;         // of a time: nothing runs, nothing happened yet

struct StoredItem {
    int ID = 0;
    std::string LocalID;
    int Level = 1;
    int ItemType = 0;
};

struct StoredBlueprints {
    int ID = 0, Count = 0, ItemType = 0;
};

struct ItemDrop {
    StoredItem Item;
    int LevelToDrop = 0;
};

struct BlueprintDrop {
    StoredBlueprints Scroll;
    int LevelToDrop = 0;
};

struct RunLoot {
    std::vector<ItemDrop> Items;
    std::vector<BlueprintDrop> Scrolls;
    bool IsEmpty() const { return Items.empty() && Scrolls.empty(); }
};

struct ReachedChapter {
    int Chapter = 0, Stage = 0;
};

struct BestLevel {
    int ChapterIndex = 0, Level = 0;
};

struct ChapterPlays {
    int ChapterIndex = 0, PlayCount = 0;
};

int PlaysOf(const std::vector<ChapterPlays>& plays, int chapter);

struct OwnedTalent {
    std::vector<int> TalentUI;
    int TalentID = 0, TalentEnum = 0, Level = 0;
};

struct TalentPlace {
    int TalentEnum = 0, TalentUIID = 0;
};

struct GiftWeek {
    int NumberOfConsecutiveDays = 0;
    int64_t RewardCollectTime = None;
    std::vector<int> RewardUnlockStatus{1, 0, 0, 0, 0, 0, 0};
};

struct KeyCount {
    int CrateType = 0, Amount = 0;
};

struct HuntPlays {
    int PlayCount = 0;
    int64_t LastPlayedTimestamp = None;
};

struct GoalProgress {
    int ID = 0, CurrentAmount = 0;
};

struct QuestProgress {
    int ID = 0;
    std::vector<GoalProgress> CurrentGoalProgress;
    int DailyQuestStatus = 0;
};

struct ChestProgress {
    int ChestID = 0, Status = 0;
};

struct QuestDay {
    int64_t DailyQuestsStartedTime = None;
    std::vector<QuestProgress> DailyQuestStatus;
    std::vector<ChestProgress> ProgressBarStatus;
};

struct WheelMilestones {
    int WheelID = 0;
    std::vector<int> Status;
};

struct OfferPurchases {
    int Offer = 0, Amount = 0;
};

struct ChallengePlays {
    int ChallengeID = 0, RemainingAmount = 0;
};

struct Profile {
    ReachedChapter MapProgress;
    bool HasCollectedFreeEnergy = false;
    int Level = 1;
    int CurrentXP = 0;  // of all levels together
    int UtcOffset = 0;  // hours
    int LastUnlockedTalentGroup = 0;
    int UnlockedTalents = 0;
    std::vector<BestLevel> LevelProgress;
    std::vector<OwnedTalent> AcquiredTalents;
    std::vector<TalentPlace> TalentLayout;
    Json ChapterProgress = Json::NewMap();
    std::vector<std::string> TakenMapRewards;
    std::vector<StoredItem> Inventory;
    std::string DisplayName;
    int DisplayNameColor = 0;
    std::vector<std::string> Loadout;
    int DynamicDifficulty = 0;
    std::vector<StoredBlueprints> Scrolls;
    std::vector<ChapterPlays> PlaythroughData;
    GiftWeek DailyGiftData;
    std::vector<KeyCount> CrateKeys{{0, 0}, {1, 0}};
    RunLoot LootDrop;
    int64_t EpicCrateNotificationTime = None;
    int64_t CommonCrateNotificationTime = None;
    int64_t CommonCrateRewardTimerStarted = None;
    int64_t EpicCrateRewardTimerStarted = None;
    std::string Location;
    std::string Language;
    bool HasFinishedTutorial = false;  // never set: the menu would skip its own tutorial
    int64_t AccountCreated = 0;
    HuntPlays BossHuntData;
    int EloRating = 0;
    int Session = 0;
    QuestDay DailyQuestProgress;
    bool EnabledNightmareMode = false;
    int CurrentNightmareModeIndex = 0;
    std::vector<WheelMilestones> WheelProgressRewardStatus;
    std::vector<OfferPurchases> DailyShopPurchase;
    int64_t DailyShopTimer = 0;
    std::vector<ChallengePlays> DailyChallengeStatus;
    std::vector<int> DailyChallengeVictoryStatus;
    int64_t DailyChallengeTimer = 0;
    int64_t EnergyTimer = None;
    int64_t TicketTimer = None;
    int IsPaying = 0;
    int64_t StarterPackTimer = None;
    bool HasPurchasedStarterPack = false;

    int TotalPlays() const;
    int TalentLevels() const;  // of all together
    StoredItem* FindItem(const std::string& localId);
};

// Named as in every reply that tells balances.
struct Balances {
    int currency1 = 0, currency2 = 0, currency3 = 0, currency4 = 0, currency5 = 0;
    int& operator[](Currency currency);
};

// What the player has paid, and takes by a later event.
struct HeldPayment {
    int Currency = 0, Amount = 0;
    std::string For;   // what he takes next; see Wallet.h
    int Offer = None;  // of the daily shop
    int Chest = None;  // of the quests: what is in it comes by later events, too
    int Challenge = None;
};

enum class Launch { Chapter, Event, Hunt };

// What the backend must remember and the client never sees.
struct Memory {
    std::string PlayerID;
    int64_t Clock = 0;                    // when this was stored
    int64_t DeviceClock = None;           // the same moment, as the device told it
    bool IsSessionCounted = false;        // the one since the last sign-in
    std::vector<StoredItem> IssuedItems;  // rolled, and not yet in the inventory
    int EpicRolls = 0;
    int FirstGifts = 0;                  // received ones
    int64_t GiftDate = 0, HuntDate = 0;  // the latest dates of a gift and of new hunts
    Launch LastLaunch = Launch::Chapter;
    std::vector<ChapterPlays> LastFights;  // runs that came to the chapter's last boss
    std::string LastEndOfRun;              // its checksum, until the next launch
    std::vector<std::string> PaidCredits;  // ids of the latest ones
    std::vector<std::string> MapItems;     // from gifts on the map that are not closed yet
    bool HasFreeEnergyGift = false;
    int ChallengeTickets = 0;  // paid, not yet turned into plays
    int PaidCommonItems = 0;   // from the daily shop, not yet rolled
    std::vector<HeldPayment> Held;
    HeldPayment Entry;  // to the event, hunt or challenge that was begun last, until it is over
    std::vector<std::string> Orders;
    std::vector<std::string> Accounts;         // elsewhere, with which he has signed in
    std::string PasswordHash, SaltKey, ViKey;  // of the client's encrypted files
};

struct State {
    backend::Profile profile;
    backend::Balances balances;
    backend::Memory memory;

    Json Write() const;
    // Throws a JsonError when it is no stored player, or has values that the rules cannot work
    // with; a FileError when a newer game stored it.
    static State Read(const Json& json);
};

}  // namespace backend
