// The player's profile as the backend owns it. Times are milliseconds since 1970; -1 means none.
#pragma once

#include <string>
#include <vector>

#include "game/Enumerations.h"
#include "game/backend/records/Levels.h"
#include "game/backend/records/Progress.h"

class Json;
struct BackendReply;
struct FlipRewards;

namespace GamesparksData {

struct MapProgress {
    int Chapter = 0;
    int Stage = 0;
};

struct TopStageProgress {
    int ChapterIndex = 0;
    int Level = 0;
};

struct AcquiredTalents {
    std::vector<int> TalentUI;
    int TalentID = 0;
    Enumerations::Talents TalentEnum{};
    int Level = 0;
};

// An owned item; LocalID names this one copy.
struct InventoryItem {
    int ID = 0;
    std::string LocalID;
    int Level = 0;
    Enumerations::ItemEquipmentType ItemType{};
};

// Blueprints of one slot.
struct ScrollItemGS {
    int ID = 0;
    int Count = 0;
    Enumerations::ItemEquipmentType ItemType{};
};

struct CrateKey {
    Enumerations::CrateType CrateType{};
    int Amount = 0;
};

struct PlaythroughData {
    int ChapterIndex = 0;
    int PlayCount = 0;
};

struct DailyGiftData {
    int NumberOfConsecutiveDays = 0;
    int64_t RewardCollectTime = -1;
    std::vector<Enumerations::DailyGiftRewardStatus> RewardUnlockStatus;
};

struct DropItem {
    InventoryItem Item;
    int LevelToDrop = 0;
};

struct DropScroll {
    ScrollItemGS Scroll;
    int LevelToDrop = 0;
};

struct LootDropItem {
    std::vector<DropItem> Items;
    std::vector<DropScroll> Scrolls;
};

struct DailyQuestGoalStatus {
    int ID = 0;
    int CurrentAmount = 0;
};

struct DailyQuestStatusData {
    int ID = 0;
    std::vector<DailyQuestGoalStatus> CurrentGoalProgress;
    Enumerations::DailyQuestStatus DailyQuestStatus{};
};

struct DailyQuestProgressBarChest {
    int ChestID = 0;
    Enumerations::RewardStatus Status{};
};

struct DailyQuestsProgressData {
    int64_t DailyQuestsStartedTime = -1;
    std::vector<DailyQuestStatusData> DailyQuestStatus;
    std::vector<DailyQuestProgressBarChest> ProgressBarStatus;
};

struct DailyShopPurchaseData {
    int Offer = 0;
    int Amount = 0;
};

struct DailyChallengeData {
    int ChallengeID = 0;
    int RemainingAmount = 0;
};

struct MainSpinningWheelProgressRewardStatus {
    int WheelID = 0;
    std::vector<Enumerations::RewardStatus> Status;
};

struct UserData {
    // Balances come with every reply beside the profile, never inside it.
    int Diamonds = 0;
    int Coins = 0;
    int Energy = 0;
    int ReviveRunes = 0;
    int Tickets = 0;
    int RemainingRevives = 1;  // in the present run

    ::GamesparksData::MapProgress MapProgress;
    bool HasCollectedFreeEnergy = false;
    int Level = 0;
    int UtcOffset = 0;  // hours
    int LastUnlockedTalentGroup = 0;
    int CurrentXP = 0;
    std::vector<TopStageProgress> LevelProgress;
    int UnlockedTalents = 0;
    std::vector<::GamesparksData::AcquiredTalents> AcquiredTalents;
    std::vector<TalentLayoutData> TalentLayout;
    std::vector<std::string> TakenMapRewards;
    std::vector<InventoryItem> Inventory;
    std::string DisplayName;
    int DisplayNameColor = 0;
    std::vector<std::string> Loadout;  // the LocalIDs of what is worn
    int DynamicDifficulty = 0;
    std::vector<ScrollItemGS> Scrolls;  // one stack a slot
    std::vector<::GamesparksData::PlaythroughData> PlaythroughData;
    ::GamesparksData::DailyGiftData DailyGiftData;
    std::vector<CrateKey> CrateKeys;
    LootDropItem LootDrop;  // what the next run drops
    int64_t EpicCrateNotificationTime = -1;
    int64_t CommonCrateNotificationTime = -1;
    int64_t CommonCrateRewardTimerStarted = -1;
    int64_t EpicCrateRewardTimerStarted = -1;
    std::string Location;  // a country code
    std::string Language;  // a member of LanguageCodes; empty until chosen
    bool HasFinishedTutorial = false;
    int64_t AccountCreated = 0;
    ::GamesparksData::BossHuntData BossHuntData;
    int EloRating = 0;
    int Session = 0;
    DailyQuestsProgressData DailyQuestProgress;
    bool EnabledNightmareMode = false;
    int CurrentNightmareModeIndex = 0;
    std::vector<MainSpinningWheelProgressRewardStatus> WheelProgressRewardStatus;
    std::vector<DailyShopPurchaseData> DailyShopPurchase;
    int64_t DailyShopTimer = -1;
    std::vector<DailyChallengeData> DailyChallengeStatus;
    std::vector<int> DailyChallengeVictoryStatus;
    int64_t DailyChallengeTimer = -1;
    int64_t EnergyTimer = -1;
    int64_t TicketTimer = -1;
    int IsPaying = 0;
    int64_t StarterPackTimer = -1;
    bool HasPurchasedStarterPack = false;

    bool HasTalent(Enumerations::Talents talent) const {
        return std::any_of(AcquiredTalents.begin(), AcquiredTalents.end(),
                           [talent](auto& owned) { return owned.TalentEnum == talent; });
    }

    // Of the present profile, like everything below.
    static int GetCurrencyAmount(Enumerations::CurrencyType currencyType);  // -1 for no currency
    static int GetTopStage(int chapter);  // the best room the player has reached there
    static int GetTotalPlaycount();
    float LevelPart() const;  // of the way to the next level

    // A whole new profile, and the five balances that stand beside it.
    static void Replace(const Json& profile, const Json& currencies);
    static void CopyCurrencies(const Json& currencies);

    // Answers that change nothing else. Senders hand these over with their events; all other
    // answers are read where they were asked for.
    static void SaveLoadPlayerResponse(const BackendReply& reply);
    static void CreditExperienceResponse(const BackendReply& reply);
    static void DailyChallengeWonResponse(const BackendReply& reply);
    static void UnlockAllChaptersResponse(const BackendReply& reply);
    static void CreditDebitCurrencyResponse(const BackendReply& reply);
    static void MenuSpinningWheelResponse(const BackendReply& reply);
    static void BuyDiamondsInGameResponse(const BackendReply& reply);
};

}  // namespace GamesparksData
