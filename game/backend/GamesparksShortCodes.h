// Names shared by the game and its backend. Their spelling is part of the protocol.
#pragma once

struct GamesparksShortCodes {
    // Events
    static constexpr const char* S_GET_SERVER_TIME = "GET_SERVER_TIME";
    static constexpr const char* S_CREDIT_CURRENCY = "CREDIT_CURRENCY";
    static constexpr const char* S_DEBIT_CURRENCY = "DEBIT_CURRENCY";
    static constexpr const char* S_CREDIT_MULTIPLE_CURRENCIES = "CREDIT_MULTIPLE_CURRENCIES";
    static constexpr const char* S_CURRENCY_CONVERSION = "CURRENCY_CONVERSION";
    static constexpr const char* S_HAS_CURRENCY = "HAS_CURRENCY";
    static constexpr const char* S_ENABLE_NIGHTMARE_MODE = "ENABLE_NIGHTMARE_MODE";
    static constexpr const char* S_LOAD_ONE_DATASET = "LOAD_ONE_DATASET";
    static constexpr const char* S_LOAD_ONE_DATATYPE = "LOAD_ONE_DATATYPE";
    static constexpr const char* S_CHECKSUM_CHECK = "CHECKSUM_CHECK";
    static constexpr const char* S_CHECKSUM_CHECK_DATATYPE = "CHECKSUM_CHECK_DATATYPE";
    static constexpr const char* S_DT_SAVE_LOAD_PLAYER = "DT_SAVE_LOAD_PLAYER";
    static constexpr const char* S_DT_PLAYER_UPDATE_END_GAME = "DT_PLAYER_UPDATE_END_GAME";
    static constexpr const char* S_DT_UPDATE_CHAPTER_PROGRESS = "DT_UPDATE_CHAPTER_PROGRESS";
    static constexpr const char* S_DT_SAVE_CHAPTER_PROGRESS = "DT_SAVE_CHAPTER_PROGRESS";
    static constexpr const char* S_DT_SET_PLAYTHROUGH_DATA = "DT_SET_PLAYTHROUGH_DATA";
    static constexpr const char* S_DT_CREDIT_EXPERIENCE = "DT_CREDIT_EXPERIENCE";
    static constexpr const char* S_DT_ADD_TO_INVENTORY = "DT_ADD_TO_INVENTORY";
    static constexpr const char* S_DT_UPDATE_LOADOUT = "DT_UPDATE_LOADOUT";
    static constexpr const char* S_DT_ADD_SCROLLS = "DT_ADD_SCROLLS";
    static constexpr const char* S_DT_FUSE = "DT_FUSE";
    static constexpr const char* S_DT_LEVEL_UP_ITEM = "DT_LEVEL_UP_ITEM";
    static constexpr const char* S_LEVEL_UP_ITEM_FREE = "LEVEL_UP_ITEM_FREE";
    static constexpr const char* S_LOOT_SYSTEM = "LOOT_SYSTEM";
    static constexpr const char* S_GENERATE_COMMON_ITEM = "GENERATE_COMMON_ITEM";
    static constexpr const char* S_GENERATE_EPIC_CRATE_ITEM = "GENERATE_EPIC_CRATE_ITEM";
    static constexpr const char* S_GENERATE_COMMON_CRATE_ITEM = "GENERATE_COMMON_CRATE_ITEM";
    static constexpr const char* S_GENERATE_SCROLLS = "GENERATE_SCROLLS";
    static constexpr const char* S_GENERATE_SCROLL_AMOUNT = "GENERATE_SCROLL_AMOUNT";
    static constexpr const char* S_GENERATE_SCROLL = "GENERATE_SCROLL";
    static constexpr const char* S_GET_ONBOARDING_ITEMS = "GET_ONBOARDING_ITEMS";
    static constexpr const char* S_UNLOCK_ALL_CHAPTERS = "UNLOCK_ALL_CHAPTERS";
    static constexpr const char* S_SET_DYNAMIC_DIFFICULTY = "SET_DYNAMIC_DIFFICULTY";
    static constexpr const char* S_SET_DISPLAY_NAME = "SET_DISPLAY_NAME";
    static constexpr const char* S_CHECK_NAME_AVAILABILTY = "CHECK_NAME_AVAILABILTY";
    static constexpr const char* S_DT_ADD_TALENT = "DT_ADD_TALENT";
    static constexpr const char* S_DT_LEVEL_UP_TALENT = "DT_LEVEL_UP_TALENT";
    static constexpr const char* S_DT_SAVE_TALENT_LAYOUT = "DT_SAVE_TALENT_LAYOUT";
    static constexpr const char* S_DT_CREDIT_CRATE_KEY = "DT_CREDIT_CRATE_KEY";
    static constexpr const char* S_DT_CREDIT_CRATE_KEY_ONLY = "DT_CREDIT_CRATE_KEY_ONLY";
    static constexpr const char* S_SET_CRATE_NOTIFICATION_TIMERS = "SET_CRATE_NOTIFICATION_TIMERS";
    static constexpr const char* S_DT_SAVE_MAP_REWARD = "DT_SAVE_MAP_REWARD";
    static constexpr const char* S_CLAIM_DAILY_GIFT = "CLAIM_DAILY_GIFT";
    static constexpr const char* S_UNLOCK_NEXT_DAILY_GIFT = "UNLOCK_NEXT_DAILY_GIFT";
    static constexpr const char* S_RESET_DAILY_GIFT = "RESET_DAILY_GIFT";
    static constexpr const char* S_HAS_COLLECTED_FREE_ENERGY = "HAS_COLLECTED_FREE_ENERGY";
    static constexpr const char* S_DAILY_SHOP_PURCHASE_MADE = "DAILY_SHOP_PURCHASE_MADE";
    static constexpr const char* S_RESET_DAILY_SHOP = "RESET_DAILY_SHOP";
    static constexpr const char* S_GET_REWARD_TIMERS = "GET_REWARD_TIMERS";
    static constexpr const char* S_CALCULATE_TIME_REWARDS = "CALCULATE_TIME_REWARDS";
    static constexpr const char* S_SET_STARTER_PACK_TIMER = "SET_STARTER_PACK_TIMER";
    static constexpr const char* S_DT_PURCHASED_STARTER_PACK = "DT_PURCHASED_STARTER_PACK";
    static constexpr const char* S_GENERATE_DAILY_QUESTS = "GENERATE_DAILY_QUESTS";
    static constexpr const char* S_UPDATE_DAILY_QUEST_PROGRESS = "UPDATE_DAILY_QUEST_PROGRESS";
    static constexpr const char* S_RESET_DAILY_QUESTS = "RESET_DAILY_QUESTS";
    static constexpr const char* S_COMPLETE_DAILY_QUEST = "COMPLETE_DAILY_QUEST";
    static constexpr const char* S_DAILY_QUEST_REWARD_COLLECTED = "DAILY_QUEST_REWARD_COLLECTED";
    static constexpr const char* S_COLLECT_QUEST_PROGRESS_BAR_CHEST =
        "COLLECT_QUEST_PROGRESS_BAR_CHEST";
    static constexpr const char* S_DAILY_PROGRESS_BAR_CHEST_READY_TO_COLLECT =
        "DAILY_PROGRESS_BAR_CHEST_READY_TO_COLLECT";
    static constexpr const char* S_DT_GENERATE_WHEEL_PROGRESS_REWARDS =
        "DT_GENERATE_WHEEL_PROGRESS_REWARDS";
    static constexpr const char* S_DT_SET_WHEEL_PROGRESS_REWARD_STATUS =
        "DT_SET_WHEEL_PROGRESS_REWARD_STATUS";
    static constexpr const char* S_EVENT_PLAY = "EVENT_PLAY";
    static constexpr const char* S_RESET_DAILY_CHALLENGES = "RESET_DAILY_CHALLENGES";
    static constexpr const char* S_DAILY_CHALLENGE_PURCHASED = "DAILY_CHALLENGE_PURCHASED";
    static constexpr const char* S_REFRESH_DAILY_CHALLENGE = "REFRESH_DAILY_CHALLENGE";
    static constexpr const char* S_DAILY_CHALLENGE_WON = "DAILY_CHALLENGE_WON";
    static constexpr const char* S_PLAY_BOSS_HUNT = "PLAY_BOSS_HUNT";
    static constexpr const char* S_RESET_BOSS_HUNT = "RESET_BOSS_HUNT";

    // Keys of event attributes
    static constexpr const char* E_CURRENCY_DATA = "CURRENCY_DATA";
    static constexpr const char* E_DATA = "DATA";
    static constexpr const char* E_CHECK_DATA = "CHECK_DATA";
    static constexpr const char* E_CONVERSION_DATA = "CONVERSION_DATA";
    static constexpr const char* E_TALENT_DATA = "TALENT_DATA";
    static constexpr const char* E_COLLECTION_NAME = "COLLECTION_NAME";
    static constexpr const char* E_TALENT_ENUM = "TALENT_ENUM";
    static constexpr const char* E_CHAPTER_PROGRESS = "CHAPTER_PROGRESS";
    static constexpr const char* E_LAYOUT_DATA = "LAYOUT_DATA";
    static constexpr const char* E_ITEM = "ITEM";
    static constexpr const char* E_NEW_LOADOUT = "NEW_LOADOUT";
    static constexpr const char* E_CHAPTER_INDEX = "CHAPTER_INDEX";
    static constexpr const char* E_SCROLL_JSON = "SCROLL_JSON";
    static constexpr const char* E_CRATE_TYPE = "CRATE_TYPE";
    static constexpr const char* E_LOCAL_ID = "LOCAL_ID";
    static constexpr const char* E_EVENT_ID = "EVENT_ID";
    static constexpr const char* E_SCROLL_COUNT = "SCROLL_COUNT";
    static constexpr const char* E_QUEST_ID = "QUEST_ID";
    static constexpr const char* E_CHEST_ID = "CHEST_ID";
    static constexpr const char* E_AMOUNT = "AMOUNT";
    static constexpr const char* E_PLAY_COUNT = "PLAY_COUNT";
    static constexpr const char* E_OFFER = "OFFER";
    static constexpr const char* E_CHALLENGE_ID = "CHALLENGE_ID";

    // Keys inside an attribute
    static constexpr const char* P_CURRENCY_AMMOUNT = "CURRENCY_AMMOUNT";
    static constexpr const char* P_CURRENCY_TYPE = "CURRENCY_TYPE";
    static constexpr const char* P_CREDIT_REASON = "CREDIT_REASON";
    static constexpr const char* P_DEBIT_REASON = "DEBIT_REASON";
    static constexpr const char* P_COLLECTION_NAME = "COLLECTION_NAME";
    static constexpr const char* P_DATASET_ID = "DATASET_ID";
    static constexpr const char* P_CHECKSUM = "CHECKSUM";
    static constexpr const char* P_CURRENCY_TO_CONVERT = "CURRENCY_TO_CONVERT";
    static constexpr const char* P_CURRENCY_TO_GIVE = "CURRENCY_TO_GIVE";
    static constexpr const char* P_CONVERT_CURRENCY_AMMOUNT = "CONVERT_CURRENCY_AMMOUNT";
    static constexpr const char* P_RESULT_CURRENCY_AMMOUNT = "RESULT_CURRENCY_AMMOUNT";
    static constexpr const char* P_CONVERSION_REASON = "CONVERSION_REASON";
    static constexpr const char* P_TALENT_ID = "TALENT_ID";
    static constexpr const char* P_TALENT_ENUM = "TALENT_ENUM";
    static constexpr const char* P_ITEM_LIST = "ITEM_LIST";
    static constexpr const char* P_LEVEL = "LEVEL";
    static constexpr const char* P_FUSED_ITEM_ID = "FUSED_ITEM_ID";
    static constexpr const char* P_GOAL_ID = "GOAL_ID";
    static constexpr const char* P_QUEST_ID = "QUEST_ID";
    static constexpr const char* P_TALENT_UI = "TALENT_UI";
};
