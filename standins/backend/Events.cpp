#include "standins/backend/Events.h"

namespace backend {

struct EventEntry {
    std::string_view name;
    Handler handler;
};

static constexpr EventEntry events[] = {
    {"LOAD_ONE_DATASET", LoadCollection},
    {"LOAD_ONE_DATATYPE", LoadCollection},
    {"CHECKSUM_CHECK", CheckCollection},
    {"CHECKSUM_CHECK_DATATYPE", CheckCollection},

    {"DT_SAVE_LOAD_PLAYER", LoadPlayer},
    {"GET_SERVER_TIME", GetServerTime},
    {"DT_SET_LANGUAGE_CODE", SetLanguage},
    {"SET_DISPLAY_NAME", SetDisplayName},
    {"CHANGE_DISPLAYNAME_COLOR", SetNameColor},
    {"CHECK_NAME_AVAILABILTY", SetInitialName},
    {"DT_FINISH_TUTORIAL", FinishTutorial},

    {"CREDIT_CURRENCY", CreditCurrency},
    {"DEBIT_CURRENCY", DebitCurrency},
    {"CURRENCY_CONVERSION", ConvertCurrency},
    {"HAS_CURRENCY", HasCurrency},
    {"GET_REWARD_TIMERS", GetRewardTimers},
    {"CALCULATE_TIME_REWARDS", CalculateTimeRewards},
    {"HAS_COLLECTED_FREE_ENERGY", TakeFreeEnergy},

    {"DT_UPDATE_LOADOUT", UpdateLoadout},
    {"LOOT_DROP_V3", DropLoot},
    {"GET_ONBOARDING_ITEMS", DropFirstGifts},
    {"SET_DYNAMIC_DIFFICULTY", SetDynamicDifficulty},
    {"DT_PLAYER_UPDATE_END_GAME", EndRun},
    {"DT_CREDIT_EXPERIENCE", CreditExperience},
    {"DT_SAVE_MAP_REWARD", SaveMapReward},
    {"DT_SAVE_CHAPTER_PROGRESS", SaveChapterProgress},

    {"DT_ADD_TO_INVENTORY", AddToInventory},
    {"DT_ADD_SCROLLS", AddBlueprints},
    {"DT_LEVEL_UP_ITEM", LevelUpItem},
    {"LEVEL_UP_ITEM_FREE", LevelUpItemFree},
    {"DT_FUSE", FuseItems},
    {"GENERATE_COMMON_CRATE_ITEM", RollCommonCrateItem},
    {"GENERATE_EPIC_CRATE_ITEM", RollEpicCrateItem},
    {"GENERATE_COMMON_ITEM", RollCommonItem},
    {"GENERATE_SCROLL", RollBlueprint},
    {"GENERATE_SCROLL_AMOUNT", RollBlueprints},

    {"BUY_VIRTUAL_GOOD", BuyVirtualGood},
    {"DT_CREDIT_CRATE_KEY", CreditCrateKey},
    {"DT_CREDIT_CRATE_KEY_ONLY", CreditCrateKeyOnly},
    {"SET_CRATE_NOTIFICATION_TIMERS", SetCrateNotification},

    {"DT_ADD_TALENT", AddTalent},
    {"DT_LEVEL_UP_TALENT", LevelUpTalent},
    {"DT_SAVE_TALENT_LAYOUT", SaveTalentLayout},

    {"GENERATE_DAILY_QUESTS", GenerateQuests},
    {"RESET_DAILY_QUESTS", GenerateQuests},
    {"UPDATE_DAILY_QUEST_PROGRESS", UpdateQuestProgress},
    {"COMPLETE_DAILY_QUEST", CompleteQuest},
    {"DAILY_QUEST_REWARD_COLLECTED", CollectQuestReward},
    {"DAILY_PROGRESS_BAR_CHEST_READY_TO_COLLECT", MarkProgressChestReady},
    {"COLLECT_QUEST_PROGRESS_BAR_CHEST", CollectProgressChest},

    {"UNLOCK_NEXT_DAILY_GIFT", UnlockNextGift},
    {"CLAIM_DAILY_GIFT", ClaimGift},

    {"RESET_DAILY_SHOP", ResetDailyShop},
    {"DAILY_SHOP_PURCHASE_MADE", BuyDailyOffer},
    {"SET_STARTER_PACK_TIMER", SetStarterPackTimer},
    {"DT_PURCHASED_STARTER_PACK", MarkStarterPackBought},
    {"TRANSACTION", ConfirmPurchase},

    {"DT_GENERATE_WHEEL_PROGRESS_REWARDS", PrepareWheelMilestones},
    {"DT_SET_WHEEL_PROGRESS_REWARD_STATUS", SetWheelMilestone},
    {"RESET_DAILY_CHALLENGES", ResetChallenges},
    {"DAILY_CHALLENGE_PURCHASED", PlayChallenge},
    {"REFRESH_DAILY_CHALLENGE", RefreshChallenge},
    {"DAILY_CHALLENGE_WON", WinChallenge},
    {"EVENT_PLAY", CanPlayEvent},
    {"PLAY_BOSS_HUNT", PlayBossHunt},
    {"RESET_BOSS_HUNT", ResetBossHunt},
    {"GIVE_BACK_ENTRY", RefundEntryFee},
    {"ENABLE_NIGHTMARE_MODE", EnableNightmareMode},

    {"UNLOCK_ALL_CHAPTERS", UnlockAllChapters},
    {"DT_UNLOCK_ALL_ITEMS", UnlockAllItems},
    {"RESET_PLAYERDATA", ResetPlayer},
    {"CREDIT_MULTIPLE_CURRENCIES", CreditMultipleCurrencies},
    {"SET_WHEEL_PROGRESS_CHEAT", CheatChapter},
};

Handler FindEvent(std::string_view name) {
    for (const EventEntry& event : events)
        if (event.name == name) return event.handler;
    return nullptr;
}

}  // namespace backend
