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
inline constexpr int64_t None = -1;         // for times: not running, or never happened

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
    int CurrentXP = 0;  // total over all levels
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
    bool HasFinishedTutorial = false;  // never set, or the menu would skip its own tutorial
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
    int TalentLevels() const;  // the total of all talents
    StoredItem* FindItem(const std::string& localId);
};

// Field names as in every reply that reports balances.
struct Balances {
    int currency1 = 0, currency2 = 0, currency3 = 0, currency4 = 0, currency5 = 0;
    int& operator[](Currency currency);
};

// A payment for something that the player receives in a later event.
struct HeldPayment {
    int Currency = 0, Amount = 0;
    std::string For;   // what the player receives next; see Wallet.h
    int Offer = None;  // in the daily shop
    int Chest = None;  // a quest chest, whose contents also arrive in later events
    int Challenge = None;
};

enum class Launch { Chapter, Event, Hunt };

// What the backend must remember but the client never sees.
struct Memory {
    std::string PlayerID;
    int64_t Clock = 0;                    // backend time of the last save
    int64_t DeviceClock = None;           // device time at the same moment
    bool IsSessionCounted = false;        // the session since the last sign-in
    std::vector<StoredItem> IssuedItems;  // rolled, but not yet in the inventory
    int EpicRolls = 0;
    int FirstGifts = 0;                  // number received
    int64_t GiftDate = 0, HuntDate = 0;  // days of the latest gift and hunt reset
    Launch LastLaunch = Launch::Chapter;
    std::vector<ChapterPlays> LastFights;  // runs that reached the chapter's last boss
    std::string LastEndOfRun;              // checksum of its report, until the next launch
    std::vector<std::string> PaidCredits;  // IDs of the latest credits and debits
    std::vector<std::string> MapItems;     // taken from map gifts that are still open
    bool HasFreeEnergyGift = false;
    int ChallengeTickets = 0;  // paid for, but not yet turned into plays
    int PaidCommonItems = 0;   // bought in the daily shop, but not yet rolled
    std::vector<HeldPayment> Held;
    HeldPayment Entry;  // fee for the current event, hunt or challenge
    std::vector<std::string> Orders;
    std::vector<std::string> Accounts;         // external ones used to sign in
    std::string PasswordHash, SaltKey, ViKey;  // for the client's encrypted files
};

struct State {
    backend::Profile profile;
    backend::Balances balances;
    backend::Memory memory;

    Json Write() const;
    // Throws a JsonError if this is not a stored player or contains invalid values, and a FileError
    // if a newer version of the game stored it.
    static State Read(const Json& json);
};

}  // namespace backend
