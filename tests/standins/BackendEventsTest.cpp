#include <chrono>
#include <cstdio>
#include <random>

#include "engine/Crypto.h"
#include "tests/TestLog.h"
#include "tests/standins/TestBackend.h"

static Json Data(Json data) {
    return {{"DATA", std::move(data)}};
}

struct EventSample {
    std::string event;
    Json attribute;
    std::string keys;  // of "RESPONSE"
};

// Every event, in an order in which a player could cause them, with the keys that the client reads
// from each reply. `weapon` must come from the backend, which accepts no other items.
static std::vector<EventSample> SampleEvents(const Json& weapon) {
    std::string localId = weapon["LocalID"].Text();
    std::string balances = "currency1 currency2 currency3 currency4 currency5";
    std::string item = "ID LocalID Level ItemType";
    std::string blueprint = "ID Count ItemType";
    std::string quests = "DailyQuestsStartedTime DailyQuestStatus ProgressBarStatus";
    Json blueprints{{"ID", 901 + weapon["ItemType"].Int()}, {"Count", 5}};
    Json receipt{{"signedData", R"({"orderId": "A1", "productId": "vg_diamond_pack_1"})"},
                 {"signature", "genuine"}};
    return {
        {"LOAD_ONE_DATASET", Data({{"COLLECTION_NAME", "GameSettings"}, {"DATASET_ID", 1}}),
         "Settings"},
        {"LOAD_ONE_DATATYPE", Data({{"COLLECTION_NAME", "ITEMS"}, {"DATASET_ID", 0}}), "ItemsList"},
        {"CHECKSUM_CHECK",
         {{"CHECK_DATA",
           Json({{"CHECKSUM", ""}, {"COLLECTION_NAME", "MapData"}, {"DATASET_ID", 1}})}},
         "Chapters"},
        {"CHECKSUM_CHECK_DATATYPE",
         {{"CHECK_DATA",
           Json({{"CHECKSUM", ""}, {"COLLECTION_NAME", "DAILYSHOP"}, {"DATASET_ID", 1}})}},
         "ActiveOffer"},
        {"DT_SAVE_LOAD_PLAYER",
         {{"CLIENT_TIME", "1728000000000"}},
         "PLAYER_ID SERVER_TIME SECONDS TICKET_TIMER PLAYER CURRENCIES"},
        {"GET_SERVER_TIME", {}, ""},
        {"DT_SET_LANGUAGE_CODE", {{"LANGUAGE_CODE", "EN"}}, ""},
        {"SET_DISPLAY_NAME", Data({{"IsChangingName", true}, {"Color", 2}, {"Name", " Zoë "}}),
         "Name Color"},
        {"CHANGE_DISPLAYNAME_COLOR", {{"COLOR", 3}}, ""},
        {"CHECK_NAME_AVAILABILTY", Data({{"Color", 1}, {"Name", "Guest"}}), "Name Color"},
        {"DT_FINISH_TUTORIAL", {}, ""},

        {"CREDIT_CURRENCY", TestBackend::Money("Coins", 300, "CREDIT_REASON", "LEVEL_END"),
         balances},
        {"DEBIT_CURRENCY", TestBackend::Money("Energy", 5, "DEBIT_REASON", "PLAY"), balances},
        {"CURRENCY_CONVERSION",
         {{"CONVERSION_DATA", Json({{"CURRENCY_TO_CONVERT", "Diamond"},
                                    {"CURRENCY_TO_GIVE", "Coins"},
                                    {"CONVERT_CURRENCY_AMMOUNT", 2},
                                    {"RESULT_CURRENCY_AMMOUNT", 25},
                                    {"CONVERSION_REASON", "BOUGHT GOLD"}})}},
         balances},
        {"HAS_CURRENCY", Data({{"CURRENCY_TYPE", "Energy"}, {"CURRENCY_NEEDED", 4}}), ""},
        {"GET_REWARD_TIMERS", {}, "ServerTime EnergyRewardTimer TicketTimer"},
        {"CALCULATE_TIME_REWARDS", {}, "ServerTime EnergyRewardTimer TicketTimer Currencies"},
        {"HAS_COLLECTED_FREE_ENERGY", {}, ""},

        {"DT_ADD_TO_INVENTORY", {{"ITEM", weapon.Write()}}, item},
        {"DT_ADD_SCROLLS", {{"SCROLL_JSON", blueprints.Write()}}, ""},
        {"DT_LEVEL_UP_ITEM", {{"LOCAL_ID", localId}}, "LocalID Level Coins ItemType ScrollCount"},
        {"DT_UPDATE_LOADOUT", {{"NEW_LOADOUT", Text("[\"", localId, "\"]")}}, ""},
        {"GENERATE_EPIC_CRATE_ITEM", {}, item},
        {"GENERATE_COMMON_ITEM", {}, item},
        {"GENERATE_SCROLL", {}, blueprint},
        {"GENERATE_SCROLL_AMOUNT", {{"AMOUNT", 7}}, blueprint},
        {"GET_ONBOARDING_ITEMS", {{"PLAY_COUNT", 1}}, "Items Scrolls"},
        {"LOOT_DROP_V3", {}, "Items Scrolls"},
        {"SET_DYNAMIC_DIFFICULTY", {{"VALUE", 4}}, ""},
        {"DT_PLAYER_UPDATE_END_GAME",
         Data({{"CHAPTER_PROGRESS", R"({"ChapterIndex": 2, "Level": 9})"},
               {"LOOT", "[]"},
               {"SCROLLS", "[]"},
               {"EVENT_PLAYED", false},
               {"HAS_DOUBLE_XP", true},
               {"ELO_RATING", 10}}),
         "Level Inventory MapProgress"},
        {"DT_CREDIT_EXPERIENCE", {{"AMOUNT", 40}}, "Level CurrentXP"},
        {"DT_SAVE_MAP_REWARD", {{"DATA", "2_5"}}, ""},
        {"DT_SAVE_CHAPTER_PROGRESS", {{"DATA", R"({"CurrentLevel": 3})"}}, ""},

        {"BUY_VIRTUAL_GOOD",
         Data({{"VG_SHORT_CODE", "VG_EPIC_CRATE"},
               {"VG_CURRENCY_TYPE", 1},
               {"PURCHASE_TYPE", "Crate"},
               {"CRATE_TYPE", 1}}),
         "ITEM CURRENCIES KEYS CommonCrateRewardTimerStarted EpicCrateRewardTimerStarted "
         "ServerTime CrateType"},
        {"BUY_VIRTUAL_GOOD",
         Data({{"VG_SHORT_CODE", "VG_EPIC_CRATE_PACK"},
               {"PURCHASE_TYPE", "CratePack"},
               {"AMOUNT", 10}}),
         "ITEMS CURRENCIES"},
        {"BUY_VIRTUAL_GOOD",
         Data({{"VG_SHORT_CODE", "VG_COIN_PACK_2"}, {"PURCHASE_TYPE", "Coins"}}),
         "CURRENCIES QUANTITY"},
        {"DT_CREDIT_CRATE_KEY", {{"CRATE_TYPE", 0}}, "CommonTimer EpicTimer CrateKeys"},
        {"DT_CREDIT_CRATE_KEY_ONLY", {{"CRATE_TYPE", 1}}, "CommonTimer EpicTimer CrateKeys"},
        {"SET_CRATE_NOTIFICATION_TIMERS",
         Data({{"CrateType", 1}, {"NotificationTime", 1728000000000}}), ""},

        {"DT_ADD_TALENT",
         {{"TALENT_DATA", Json({{"TALENT_ID", 3}, {"TALENT_ENUM", 0}})}},
         "AcquiredTalents Coins"},
        {"DT_LEVEL_UP_TALENT",
         {{"TALENT_DATA", Json({{"TALENT_ENUM", 0}})}},
         "AcquiredTalents Coins"},
        {"DT_SAVE_TALENT_LAYOUT", {{"LAYOUT_DATA", R"([{"TalentEnum": 0, "TalentUIID": 4}])"}}, ""},

        {"GENERATE_DAILY_QUESTS", {}, quests},
        {"RESET_DAILY_QUESTS", {}, quests},
        {"DAILY_PROGRESS_BAR_CHEST_READY_TO_COLLECT", {{"CHEST_ID", 1}}, quests},
        {"COLLECT_QUEST_PROGRESS_BAR_CHEST", {{"CHEST_ID", 1}}, quests},

        {"CLAIM_DAILY_GIFT", {}, "DailyGiftData Currencies"},
        {"UNLOCK_NEXT_DAILY_GIFT", {}, ""},
        {"RESET_DAILY_SHOP", {}, ""},
        {"DAILY_SHOP_PURCHASE_MADE", {{"OFFER", 0}}, ""},
        {"SET_STARTER_PACK_TIMER", {}, ""},
        {"DT_PURCHASED_STARTER_PACK", {}, ""},
        {"TRANSACTION", Data({{"PRODUCT_METADATA", receipt.Write()}, {"PLATFORM", "Android"}}), ""},

        {"DT_GENERATE_WHEEL_PROGRESS_REWARDS", {}, ""},
        {"DT_SET_WHEEL_PROGRESS_REWARD_STATUS",
         Data({{"WHEEL_ID", 2}, {"REWARD_INDEX", 0}, {"REWARD_STATUS", 1}}), ""},
        {"RESET_DAILY_CHALLENGES", {}, ""},
        {"DEBIT_CURRENCY", TestBackend::Money("Ticket", 1, "DEBIT_REASON", "CHALLENGE_PURCHASE"),
         balances},
        {"DAILY_CHALLENGE_PURCHASED", {{"CHALLENGE_ID", 1}}, "Tickets DailyChallengeStatus"},
        {"DAILY_CHALLENGE_PURCHASED", {{"CHALLENGE_ID", 1}}, "Tickets DailyChallengeStatus"},
        {"DAILY_CHALLENGE_PURCHASED", {{"CHALLENGE_ID", 1}}, "Tickets DailyChallengeStatus"},
        {"DEBIT_CURRENCY", TestBackend::Money("Ticket", 1, "DEBIT_REASON", "CHALLENGE_PURCHASE"),
         balances},
        {"REFRESH_DAILY_CHALLENGE", {{"CHALLENGE_ID", 1}}, "Tickets DailyChallengeStatus"},
        {"DAILY_CHALLENGE_WON", {{"CHALLENGE_ID", 1}}, ""},
        {"EVENT_PLAY", {{"EVENT_ID", 1}}, ""},
        {"PLAY_BOSS_HUNT", {}, "BOSSHUNT ENERGY"},
        {"ENABLE_NIGHTMARE_MODE", {}, ""},

        {"UNLOCK_ALL_CHAPTERS", {}, ""},
        {"DT_UNLOCK_ALL_ITEMS", {}, ""},
        {"CREDIT_MULTIPLE_CURRENCIES",
         {{"DATA",
           R"([{"CurrencyType": 1, "Amount": 5}, {"CurrencyType": "Energy", "Amount": 5}])"}},
         balances},
        {"SET_WHEEL_PROGRESS_CHEAT", Data({{"WheelID", 3}}), ""},
        {"RESET_PLAYERDATA", {}, ""},
    };
}

static Json PromisedWeapon(TestBackend& test) {
    Json weapon = test.Get("GENERATE_COMMON_CRATE_ITEM");
    weapon["LocalID"] = "11111111-2222-3333-4444-555555555555";
    return weapon;
}

TEST_CASE("Every event's reply has the keys that the client reads") {
    TestBackend test;
    test.Credit("Diamond", 100000);
    test.Credit("Coins", 100000);
    test.Credit("Ticket", 10);
    for (const EventSample& sample : SampleEvents(PromisedWeapon(test))) {
        Json response = test.Get(sample.event, sample.attribute);
        INFO(sample.event, " answered ", response.Write());
        std::istringstream keys(sample.keys);
        for (std::string key; keys >> key;) CHECK_MESSAGE(response.Has(key), key);
    }
}

namespace {
// Corrupts an attribute in a random place, including inside texts that hold lists and maps.
class Fuzzer {
public:
    explicit Fuzzer(Random& random) : random(random) {}

    void Corrupt(Json& json) {
        if (json.IsText() && json.Text().find_first_of("[{") == 0) {
            Json inside = Json::Parse(json.Text());
            Corrupt(inside);
            json = inside.Write();
        } else if (json.Size() == 0 || random.Range(0, 4) == 0) {
            json = Nonsense();
        } else {
            size_t which = size_t(random.Range(0, int(json.Size())));
            Corrupt(json.IsMap() ? json.Members()[which].value : json.Items()[which]);
        }
    }

private:
    Json Nonsense() {
        static const int64_t numbers[] = {0, -1, 7, INT32_MAX, INT32_MIN, INT64_MAX, INT64_MIN};
        switch (random.Range(0, 8)) {
            case 0:
                return {};
            case 1:
                return random.Range(-1e30f, 1e30f);
            case 2:
                return std::string(size_t(random.Range(0, 200'000)), 'a');
            case 3:
                return Nested();
            case 4:
                return Nested().Write();
            case 5:
                return Json(Json::List(size_t(random.Range(0, 300)), Json(1)));
            default:
                return numbers[random.Range(0, int(std::size(numbers)))];
        }
    }
    Json Nested() {
        Json json = Json::NewMap();
        for (int depth = random.Range(0, 199); depth > 0; --depth) json = Json({{"a", json}});
        return json;
    }

    Random& random;
};
}  // namespace

TEST_CASE("Any nonsense gets an answer, and the player can still be loaded afterwards") {
    uint64_t seed = std::random_device()();
    std::fprintf(stderr, "nonsense with seed %llu\n", (unsigned long long)seed);
    Random random(seed);
    Fuzzer fuzzer(random);
    TestBackend test(seed);
    TestLog log;
    std::vector<EventSample> samples = SampleEvents(PromisedWeapon(test));
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(1);
    while (std::chrono::steady_clock::now() < end) {
        for (int i = 0; i < 50; ++i) {
            EventSample sample = samples[size_t(random.Range(0, int(samples.size())))];
            for (int flaw = random.Range(0, 3); flaw > 0; --flaw) fuzzer.Corrupt(sample.attribute);
            test.Ask(sample.event, sample.attribute);
        }
        test.now += random.Range(-100, 200) * TestBackend::Hour;
        test.utcOffset = random.Range(-12, 15);
        Json inventory = test.Profile()["Inventory"];
        int coins = test.Balance(2);
        test.Restart();
        CHECK(test.Profile()["Inventory"] == inventory);
        CHECK(test.Balance(2) == coins);
        log.lines.clear();
    }
}

TEST_CASE("Forbidden requests are refused and change nothing") {
    TestBackend test;
    test.Restart("Live");
    TestLog log;
    auto credit = [](const char* currency, Json amount, const char* reason) {
        return Json({{"CURRENCY_DATA", Json({{"CURRENCY_TYPE", currency},
                                             {"CURRENCY_AMMOUNT", std::move(amount)},
                                             {"CREDIT_REASON", reason}})}});
    };
    auto exchange = [](int price, int amount, const char* reason) {
        return Json({{"CONVERSION_DATA", Json({{"CURRENCY_TO_CONVERT", "Diamond"},
                                               {"CURRENCY_TO_GIVE", "Coins"},
                                               {"CONVERT_CURRENCY_AMMOUNT", price},
                                               {"RESULT_CURRENCY_AMMOUNT", amount},
                                               {"CONVERSION_REASON", reason}})}});
    };
    auto purchase = [](const char* signature) {
        Json receipt{{"signedData", R"({"orderId": "A1", "productId": "vg_starter_pack_1"})"},
                     {"signature", signature}};
        return Data({{"PRODUCT_METADATA", receipt.Write()}, {"PLATFORM", "Android"}});
    };
    struct Row {
        std::string event;
        Json attribute;
    };
    Row rows[] = {
        {"CREDIT_CURRENCY", credit("Diamond", INT32_MAX, "TUTORIAL_REWARD")},
        {"CREDIT_CURRENCY", credit("Coins", 1001, "MAP_REWARD")},
        {"CREDIT_CURRENCY", credit("Energy", 21, "ENERGY MAP REWARD")},
        {"DT_SAVE_CHAPTER_PROGRESS", {{"DATA", std::string(199, '[') + std::string(199, ']')}}},
        {"DT_SET_LANGUAGE_CODE", {{"LANGUAGE_CODE", std::string(5000, 'E')}}},
        {"SET_CRATE_NOTIFICATION_TIMERS",
         Data({{"CrateType", 1}, {"NotificationTime", INT64_MAX}})},  // couldn't be loaded again
        {"SET_CRATE_NOTIFICATION_TIMERS",
         Data({{"CrateType", 1}, {"NotificationTime", INT64_MIN}})},
        {"LOOT_SYSTEM", {}},
        {"CREDIT_CURRENCY", {}},
        {"CREDIT_CURRENCY", credit("Coins", -5, "LEVEL_END")},
        {"CREDIT_CURRENCY", credit("Coins", "5", "LEVEL_END")},
        {"CREDIT_CURRENCY", credit("Coins", 5000000000, "LEVEL_END")},
        {"CREDIT_CURRENCY", credit("Gold", 5, "LEVEL_END")},
        {"CREDIT_CURRENCY", credit("Diamond", 5, "LEVEL_END")},
        {"CREDIT_CURRENCY", credit("Diamond", 500, "Totem")},
        {"CREDIT_CURRENCY", credit("Diamond", 5, "because")},
        {"CREDIT_CURRENCY", credit("Diamond", 100000, "CHEAT")},
        {"DEBIT_CURRENCY", TestBackend::Money("Diamond", 101, "DEBIT_REASON", "REVIVE")},
        {"DEBIT_CURRENCY", TestBackend::Money("Diamond", -1, "DEBIT_REASON", "REVIVE")},
        {"CURRENCY_CONVERSION", exchange(0, 10, "BOUGHT GOLD")},
        {"CURRENCY_CONVERSION", exchange(1, 1000, "BOUGHT GOLD")},
        {"CURRENCY_CONVERSION", exchange(500, 5000, "BOUGHT GOLD")},
        {"DT_ADD_TO_INVENTORY",
         {{"ITEM", R"({"ID": 613, "LocalID": "x", "Level": 30, "ItemType": 5})"}}},
        {"DT_ADD_TO_INVENTORY", {{"ITEM", "no JSON"}}},
        {"DT_ADD_SCROLLS", {{"SCROLL_JSON", R"({"ID": 906, "Count": -3, "ItemType": 5})"}}},
        {"DT_LEVEL_UP_ITEM", {{"LOCAL_ID", "x"}}},
        {"DT_FUSE", Data({{"ITEM_LIST", Json(Json::List{"x", "x", "x"})},
                          {"LEVEL", 1},
                          {"FUSED_ITEM_ID", 610}})},
        {"GENERATE_SCROLL_AMOUNT", {{"AMOUNT", 0}}},
        {"DT_CREDIT_EXPERIENCE", {{"AMOUNT", 100000}}},
        {"DT_ADD_TALENT",
         {{"TALENT_DATA", Json({{"TALENT_ID", 3}, {"TALENT_ENUM", 0}})}}},  // no coins
        {"DT_ADD_TALENT", {{"TALENT_DATA", Json({{"TALENT_ID", 1}, {"TALENT_ENUM", 0}})}}},
        {"BUY_VIRTUAL_GOOD", Data({{"VG_SHORT_CODE", "VG_EPIC_CRATE"}})},
        {"BUY_VIRTUAL_GOOD", Data({{"VG_SHORT_CODE", "VG_COMMON_CRATE_KEY"}})},
        {"COMPLETE_DAILY_QUEST", {{"QUEST_ID", 3}}},
        {"COLLECT_QUEST_PROGRESS_BAR_CHEST", {{"CHEST_ID", 1}}},
        {"DAILY_SHOP_PURCHASE_MADE", {{"OFFER", 9}}},
        {"DAILY_CHALLENGE_PURCHASED", {{"CHALLENGE_ID", 1}}},  // no ticket paid
        {"SET_DISPLAY_NAME",
         Data({{"IsChangingName", true}, {"Color", 0}, {"Name", "<color=red>"}})},
        {"TRANSACTION", purchase("forged")},
        {"DT_PLAYER_UPDATE_END_GAME", Data({{"CHAPTER_PROGRESS", "{"},
                                            {"LOOT", "[]"},
                                            {"SCROLLS", "[]"},
                                            {"EVENT_PLAYED", false},
                                            {"HAS_DOUBLE_XP", false},
                                            {"ELO_RATING", 0}})},
        {"UNLOCK_ALL_CHAPTERS", {}},
        {"DT_UNLOCK_ALL_ITEMS", {}},
        {"RESET_PLAYERDATA", {}},
        {"CREDIT_MULTIPLE_CURRENCIES", {{"DATA", "[]"}}},
    };
    test.Get("DEBIT_CURRENCY", TestBackend::Money("Coins", 100, "DEBIT_REASON", "EVENT_PLAY"));
    Json before = test.Load();
    for (const Row& row : rows) {
        INFO(row.event, " ", row.attribute.Write());
        CHECK(test.Refuses(row.event, row.attribute));
        CHECK(test.Load() == before);
    }
}

TEST_CASE("Errors carry the keys by which the client tells them apart") {
    TestBackend test;
    auto errors = [&](const char* event, Json attribute) {
        return test.Ask(event, std::move(attribute)).Errors;
    };
    test.Get("DEBIT_CURRENCY", TestBackend::Money("Energy", 20, "DEBIT_REASON", "PLAY"));
    CHECK(errors("DEBIT_CURRENCY",
                 TestBackend::Money("Energy", 5, "DEBIT_REASON",
                                    "SPINNING_WHEEL_MENU"))["CURRENCY_AMMOUNT_ERROR: "]
              .Text() == "INSUFFICIENT_CURRENCY");
    CHECK(errors("BUY_VIRTUAL_GOOD", Data({{"VG_SHORT_CODE", "VG_EPIC_CRATE"}}))["ERROR"].Has(
        "currency1"));
    CHECK(errors("BUY_VIRTUAL_GOOD", Data({{"VG_SHORT_CODE", 5}}))["ERROR"].IsMap());
    test.Get("PLAY_BOSS_HUNT");
    CHECK(errors("PLAY_BOSS_HUNT", {})["ERROR"].Text() == "INSUFFICIENT CURRENCY");

    Json receipt{{"signedData", R"({"orderId": "A1", "productId": "vg_starter_pack_1_live"})"},
                 {"signature", "genuine"}};
    Json purchase = Data({{"PRODUCT_METADATA", receipt.Write()}, {"PLATFORM", "Android"}});
    BackendReply pack = test.Ask("TRANSACTION", purchase);
    CHECK(pack.ScriptData["PROPERTY_SET"]["Diamonds"].Int() == 300);
    CHECK(pack.ScriptData["PLAYERDATA"]["Inventory"].Size() == 1);
    CHECK(pack.ScriptData["CURRENCIES"]["currency1"].Int() == 400);
    CHECK(errors("TRANSACTION", purchase)["ERROR"]["verificationError"].Int() == 5);
}

TEST_CASE("Answers arrive later, in the order of the requests, and never after signing out") {
    TestBackend test;
    std::vector<std::string> order;
    auto ask = [&](const char* event) {
        test.backend->SendEvent(event, {},
                                [&order, event](const BackendReply&) { order.push_back(event); });
    };
    ask("GET_SERVER_TIME");
    ask("NO_SUCH_EVENT");
    ask("GENERATE_SCROLL");
    CHECK(order.empty());
    TestLog log;
    Mailbox::Deliver();
    CHECK(order == std::vector<std::string>{"GET_SERVER_TIME", "NO_SUCH_EVENT", "GENERATE_SCROLL"});

    ask("GET_SERVER_TIME");
    test.backend->Disconnect();
    Mailbox::Deliver();
    CHECK(order.size() == 3);
    CHECK(test.Refuses("GET_SERVER_TIME"));
}

TEST_CASE("A table is sent only if it has changed since the client's checksum") {
    TestBackend test;
    auto check = [&](const char* name, const std::string& checksum) {
        Json data{{"CHECKSUM", checksum}, {"COLLECTION_NAME", name}, {"DATASET_ID", 1}};
        return test.Ask("CHECKSUM_CHECK", {{"CHECK_DATA", data}}).ScriptData;
    };
    for (const char* name : {"EnemyScaleData", "GameSettings", "DAILYSHOP"}) {
        Json document =
            test.Get("LOAD_ONE_DATASET", Data({{"COLLECTION_NAME", name}, {"DATASET_ID", 1}}));
        // The client stores the text and parses it again.
        std::string text = document.Write();
        CHECK(Json::Parse(text).Write() == text);
        Json current = check(name, ToHex(Md5(text)));
        CHECK(current["STATUS"].Int() == 1);
        CHECK_FALSE(current.Has("RESPONSE"));
        test.Restart();
        CHECK(check(name, ToHex(Md5(text)))["STATUS"].Int() == 1);
    }
    std::string today = check("DAILYSHOP", "")["RESPONSE"].Write();
    test.now += TestBackend::Day;
    Json tomorrow = check("DAILYSHOP", ToHex(Md5(today)));
    CHECK(tomorrow["STATUS"].Int() == 0);
    CHECK(tomorrow["RESPONSE"].Write() != today);
}
