// The player's profile, as stored by the backend. Times are milliseconds since 1970; -1 means none.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "game/Enumerations.h"
#include "game/backend/records/Levels.h"
#include "game/backend/records/Progress.h"

class Json;
struct BackendReply;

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

// An owned item; LocalID identifies this particular copy.
struct InventoryItem {
    int ID = 0;
    std::string LocalID;
    int Level = 0;
    Enumerations::ItemEquipmentType ItemType{};
};

// Blueprints for one equipment slot.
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
    // Currency balances. Replies carry them next to the profile, not inside it.
    int Diamonds = 0;
    int Coins = 0;
    int Energy = 0;
    int ReviveRunes = 0;
    int Tickets = 0;
    int RemainingRevives = 1;  // in the current run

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
    std::vector<std::string> Loadout;  // LocalIDs of the equipped items
    int DynamicDifficulty = 0;
    std::vector<ScrollItemGS> Scrolls;  // one stack per slot
    std::vector<::GamesparksData::PlaythroughData> PlaythroughData;
    ::GamesparksData::DailyGiftData DailyGiftData;
    std::vector<CrateKey> CrateKeys;
    LootDropItem LootDrop;  // items that will drop in the next run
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

    // The static functions below work on PlayerData, the current profile.
    static int GetCurrencyAmount(Enumerations::CurrencyType currencyType);  // -1 for unknown types
    static int GetTopStage(int chapter);  // the highest room reached in that chapter
    static int GetTotalPlaycount();
    float LevelFraction() const;  // progress to the next level, 0 to 1

    // Replaces the whole profile and the five balances that come with it.
    static void Replace(const Json& profile, const Json& currencies);
    static void CopyCurrencies(const Json& currencies);

    // Handlers for replies that change only the profile; callers pass them along with their events.
    // All other replies are handled where they were requested.
    static void SaveLoadPlayerResponse(const BackendReply& reply);
    static void CreditExperienceResponse(const BackendReply& reply);
    static void DailyChallengeWonResponse(const BackendReply& reply);
    static void UnlockAllChaptersResponse(const BackendReply& reply);
    static void CreditDebitCurrencyResponse(const BackendReply& reply);
    static void MenuSpinningWheelResponse(const BackendReply& reply);
    static void BuyDiamondsInGameResponse(const BackendReply& reply);
};

}  // namespace GamesparksData
