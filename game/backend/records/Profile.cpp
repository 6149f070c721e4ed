#include "game/backend/records/Profile.h"

#include "engine/Describe.h"

using namespace GamesparksData;

DESCRIBE(MapProgress, void, Chapter, Stage)
DESCRIBE(TopStageProgress, void, ChapterIndex, Level)
DESCRIBE(AcquiredTalents, void, TalentUI, TalentID, TalentEnum, Level)
DESCRIBE(InventoryItem, void, ID, LocalID, Level, ItemType)
DESCRIBE(ScrollItemGS, void, ID, Count, ItemType)
DESCRIBE(CrateKey, void, CrateType, Amount)
DESCRIBE(PlaythroughData, void, ChapterIndex, PlayCount)
DESCRIBE(DailyGiftData, void, NumberOfConsecutiveDays, RewardCollectTime, RewardUnlockStatus)
DESCRIBE(DropItem, void, Item, LevelToDrop)
DESCRIBE(DropScroll, void, Scroll, LevelToDrop)
DESCRIBE(LootDropItem, void, Items, Scrolls)
DESCRIBE(DailyQuestGoalStatus, void, ID, CurrentAmount)
DESCRIBE(DailyQuestStatusData, void, ID, CurrentGoalProgress, DailyQuestStatus)
DESCRIBE(DailyQuestProgressBarChest, void, ChestID, Status)
DESCRIBE(DailyQuestsProgressData, void, DailyQuestsStartedTime, DailyQuestStatus, ProgressBarStatus)
DESCRIBE(DailyShopPurchaseData, void, Offer, Amount)
DESCRIBE(DailyChallengeData, void, ChallengeID, RemainingAmount)
DESCRIBE(MainSpinningWheelProgressRewardStatus, void, WheelID, Status)
DESCRIBE(UserData, void, MapProgress, HasCollectedFreeEnergy, Level, UtcOffset,
         LastUnlockedTalentGroup, CurrentXP, LevelProgress, UnlockedTalents, AcquiredTalents,
         TalentLayout, TakenMapRewards, Inventory, DisplayName, DisplayNameColor, Loadout,
         DynamicDifficulty, Scrolls, PlaythroughData, DailyGiftData, CrateKeys, LootDrop,
         EpicCrateNotificationTime, CommonCrateNotificationTime, CommonCrateRewardTimerStarted,
         EpicCrateRewardTimerStarted, Location, Language, HasFinishedTutorial, AccountCreated,
         BossHuntData, EloRating, Session, DailyQuestProgress, EnabledNightmareMode,
         CurrentNightmareModeIndex, WheelProgressRewardStatus, DailyShopPurchase, DailyShopTimer,
         DailyChallengeStatus, DailyChallengeVictoryStatus, DailyChallengeTimer, EnergyTimer,
         TicketTimer, IsPaying, StarterPackTimer, HasPurchasedStarterPack)
