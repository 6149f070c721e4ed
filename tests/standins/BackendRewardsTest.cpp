#include <functional>
#include <set>

#include "engine/Content.h"
#include "engine/Files.h"
#include "tests/TestLog.h"
#include "tests/standins/TestBackend.h"

static Json QuestStep(int quest, int goal) {
    return {{"DATA", Json({{"QUEST_ID", quest}, {"GOAL_ID", goal}})}};
}

// The chapter whose enemies a quest asks for; 0 for quests without kills.
static int ChapterOfKills(int quest) {
    for (const Json& rule : (*Content::Read("backend-rules", "DailyQuests"))["Conditions"].Items())
        for (const Json& id : rule["Quests"].Items())
            if (id.Int() == quest) return rule["Chapter"].Int();
    return 0;
}

TEST_CASE("Every day brings six quests that the player can do") {
    TestBackend test;
    for (int day = 0; day < 30; ++day) {
        if (day == 15) test.Get("UNLOCK_ALL_CHAPTERS");
        std::set<int> goals;
        int kills = 0;
        Json quests = test.Get("RESET_DAILY_QUESTS")["DailyQuestStatus"];
        for (const Json& quest : quests.Items()) {
            int id = quest["ID"].Int();
            int chapter = ChapterOfKills(id);
            kills += chapter > 0;
            CHECK(goals.insert(quest["CurrentGoalProgress"].At(0)["ID"].Int()).second);
            if (chapter > 0) CHECK(chapter == (day < 15 ? 2 : 5));       // the player's current one
            CHECK(std::set<int>{1, 2, 6, 8, 9, 25, 27}.count(id) == 0);  // not open to new players
        }
        CHECK(goals.size() == 6);
        CHECK(kills <= 1);
        test.now += TestBackend::Day;
    }
}

// Returns whether the quest comes up on one of twelve days, for the rich player after `change`.
static bool DoesQuestAppear(int quest, const std::function<void(Json& profile)>& change,
                            bool takesGift) {
    for (uint64_t seed = 1; seed <= 12; ++seed) {
        TestBackend test(seed);
        Json player = *Content::Read("players", "rich");
        player["Server"]["Clock"] = test.now;
        change(player["Profile"]);
        REQUIRE(WriteFile(test.file, player.Write()));
        test.Restart();
        test.Get("UNLOCK_NEXT_DAILY_GIFT");
        if (takesGift) test.Get("CLAIM_DAILY_GIFT");
        Json quests = test.Get("GENERATE_DAILY_QUESTS")["DailyQuestStatus"];
        for (const Json& rolled : quests.Items())
            if (rolled["ID"].Int() == quest) return true;
    }
    return false;
}

TEST_CASE("No quest asks for a gift or a talent that the player can't get that day") {
    // The player has talents for all 12 account levels, or for all but one.
    auto doesAppear = [](int quest, int lastTalent, int experience, bool takesGift) {
        auto change = [&](Json& profile) {
            profile["CurrentXP"] = experience;
            profile["AcquiredTalents"].Add(
                {{"TalentID", 12}, {"TalentEnum", 9}, {"Level", lastTalent}});
        };
        return DoesQuestAppear(quest, change, takesGift);
    };
    constexpr int gift = 1, talent = 4;
    CHECK(doesAppear(gift, 3, 2600, false));
    CHECK_FALSE(doesAppear(gift, 3, 2600, true));
    CHECK(doesAppear(talent, 2, 2600, true));
    CHECK_FALSE(doesAppear(talent, 3, 2600, true));
    CHECK(doesAppear(talent, 3, 2900, true));  // level 13 is near
}

TEST_CASE("No quest asks for the lucky wheel before the menu has unlocked it") {
    constexpr int wheel = 27;
    for (int level : {6, 7}) {
        auto change = [&](Json& profile) {
            profile["Level"] = level;
            profile["CurrentXP"] = 0;
            profile["AcquiredTalents"] = Json::NewList();
        };
        CHECK(DoesQuestAppear(wheel, change, true) == (level == 7));
    }
}

TEST_CASE("A quest pays once, and only when it is done") {
    TestBackend test;
    Json quests = test.Get("GENERATE_DAILY_QUESTS")["DailyQuestStatus"];
    for (const Json& quest : quests.Items()) {
        int id = quest["ID"].Int(), goal = quest["CurrentGoalProgress"].At(0)["ID"].Int();
        Json key{{"QUEST_ID", id}};
        CHECK(test.Refuses("DAILY_QUEST_REWARD_COLLECTED", key));
        int steps = 0;
        while (test.Refuses("COMPLETE_DAILY_QUEST", key)) {
            REQUIRE(++steps <= 30);
            test.Get("UPDATE_DAILY_QUEST_PROGRESS", QuestStep(id, goal));
        }
        if (goal < 10) CHECK(steps == (goal == 7 ? 3 : 1));
        test.Get("DAILY_QUEST_REWARD_COLLECTED", key);
    }
    Json chest{{"CHEST_ID", 2}};
    test.Get("DAILY_PROGRESS_BAR_CHEST_READY_TO_COLLECT", chest);
    test.Get("COLLECT_QUEST_PROGRESS_BAR_CHEST", chest);
    test.Get("DAILY_PROGRESS_BAR_CHEST_READY_TO_COLLECT", chest);  // sent again at each visit
    CHECK(test.Refuses("COLLECT_QUEST_PROGRESS_BAR_CHEST", chest));
}

TEST_CASE("Quest rewards are credited only up to the amounts in the tables") {
    TestBackend test;
    struct Row {
        std::string currency, reason;
        int amount;
        bool isPaid;
    };
    for (const Row& row : {Row{"Coins", "Quest Reward", 200, true},
                           {"Diamond", "Quest Reward", 5, true},
                           {"Energy", "Quest Reward", 5, true},
                           {"Diamond", "DAILY_QUEST", 5, true},
                           {"Ticket", "DAILY_QUEST", 1, true},
                           {"Diamond", "Quest Reward", 200, false},
                           {"Ticket", "Quest Reward", 5, false},
                           {"Diamond", "DAILY_QUEST", 40, false}}) {
        INFO(row.amount, " ", row.currency, " for ", row.reason);
        CHECK(test.Refuses("CREDIT_CURRENCY", TestBackend::Money(row.currency, row.amount,
                                                                 "CREDIT_REASON", row.reason)) !=
              row.isPaid);
    }
}

TEST_CASE("A purchase interrupted before its delivery is refunded, and can be repeated") {
    TestBackend test;
    Json offer{{"OFFER", 0}}, chest{{"CHEST_ID", 1}};
    test.Get("GENERATE_DAILY_QUESTS");
    test.Get("DAILY_PROGRESS_BAR_CHEST_READY_TO_COLLECT", chest);
    for (int times = 0; times < 10; ++times) {
        const char* currency = times % 2 == 0 ? "Diamond" : "Coins";
        test.Get("DEBIT_CURRENCY",
                 TestBackend::Money(currency, 100, "DEBIT_REASON", "DAILY SHOP PURCHASE"));
        test.Get("DAILY_SHOP_PURCHASE_MADE", offer);
        test.Get("COLLECT_QUEST_PROGRESS_BAR_CHEST", chest);
        test.Restart();
        test.Load();
    }
}

TEST_CASE("Crates contain the promised rarities") {
    TestBackend test;
    test.Credit("Diamond", 100000);
    test.Credit("Diamond", 100000);
    int rarities[4]{};
    Json pack{{"DATA", Json({{"VG_SHORT_CODE", "VG_EPIC_CRATE_PACK"}})}};
    for (int i = 0; i < 100; ++i) {
        int best = 0;
        Json items = test.Get("BUY_VIRTUAL_GOOD", pack)["ITEMS"];
        for (const Json& item : items.Items()) {
            int rarity = item["ID"].Int() % 10;
            ++rarities[rarity];
            best = std::max(best, rarity);
            CHECK(item["ItemType"].Int() == item["ID"].Int() / 100 - 1);
        }
        CHECK(best >= 2);  // at least one in ten is epic
    }
    CHECK(rarities[0] == 0);
    CHECK(rarities[2] > rarities[1]);  // players who wear epics have no use for lesser items
    CHECK(rarities[3] > 10);
    CHECK(rarities[3] < 80);
}

TEST_CASE("No two items have the same ID, even if the game is started again with the same seed") {
    std::set<std::string> ids;
    for (int launch = 0; launch < 2; ++launch) {
        TestBackend test(1);
        CHECK(ids.insert(test.Get("GENERATE_EPIC_CRATE_ITEM")["LocalID"].Text()).second);
    }
}

TEST_CASE("Random loot drops in rooms where it can still be picked up") {
    TestBackend test;
    test.Credit("Energy", 100000);
    const backend::LootRules rules = backend::Tables::Load().loot;
    for (size_t run = 0; run < rules.FirstGifts.size(); ++run) test.Play(2, 5);
    std::set<int> rooms;
    for (int run = 0; run < 60; ++run) {
        Json loot = test.Get("LOOT_DROP_V3");
        CHECK(test.Get("GET_ONBOARDING_ITEMS", {{"PLAY_COUNT", 4}}) ==
              loot);  // the same until the run has ended
        CHECK(int(loot["Scrolls"].Size()) == rules.BlueprintStacksPerRun);
        CHECK(loot["Scrolls"].At(0)["LevelToDrop"].Int() == 1);  // even early defeats bring some
        CHECK(loot["Scrolls"].At(0)["Scroll"]["ItemType"] !=
              loot["Scrolls"].At(1)["Scroll"]["ItemType"]);
        for (const char* list : {"Items", "Scrolls"})
            for (const Json& drop : loot[list].Items()) rooms.insert(drop["LevelToDrop"].Int());
        test.Play(2, 5, run % 2 == 0);
    }
    CHECK(*rooms.begin() == 1);
    CHECK(*rooms.rbegin() == 8);
}

TEST_CASE(
    "An event is open to players with just enough tickets, counting any refilled in the meantime") {
    TestBackend test;
    auto isOpen = [&] { return test.Get("EVENT_PLAY", {{"EVENT_ID", 1}}).Bool(); };
    for (int tickets = test.Balance(5); tickets > 0; --tickets) {
        CHECK(isOpen());
        test.Get("DEBIT_CURRENCY", TestBackend::Money("Ticket", 1, "DEBIT_REASON", "EVENT_PLAY"));
    }
    CHECK_FALSE(isOpen());
    test.now += TestBackend::Day;
    CHECK(isOpen());
}

TEST_CASE("A ticket buys three plays of a challenge") {
    TestBackend test;
    Json challenge{{"CHALLENGE_ID", 3}};
    auto pay = [&] {
        test.Get("DEBIT_CURRENCY",
                 TestBackend::Money("Ticket", 1, "DEBIT_REASON", "CHALLENGE_PURCHASE"));
    };
    pay();
    for (int left : {2, 1, 0}) {
        test.Get("RESET_DAILY_CHALLENGES");  // sent whenever the challenges are shown
        Json reply = test.Get("DAILY_CHALLENGE_PURCHASED", challenge);
        CHECK(reply["Tickets"].Int() == 4);
        CHECK(reply["DailyChallengeStatus"].At(0)["RemainingAmount"].Int() == left);
    }
    CHECK(test.Refuses("DAILY_CHALLENGE_PURCHASED", challenge));
    CHECK(test.Refuses("REFRESH_DAILY_CHALLENGE", challenge));
    pay();
    CHECK(test.Get("REFRESH_DAILY_CHALLENGE", challenge)["DailyChallengeStatus"]
              .At(0)["RemainingAmount"]
              .Int() == 2);
}

TEST_CASE("A milestone of the stage wheel pays once") {
    TestBackend test;
    auto set = [&](int status) {
        return test.Ask(
            "DT_SET_WHEEL_PROGRESS_REWARD_STATUS",
            {{"DATA", Json({{"WHEEL_ID", 2}, {"REWARD_INDEX", 0}, {"REWARD_STATUS", status}})}});
    };
    CHECK(set(2).HasErrors);  // not reached yet
    for (int status : {1, 1, 2, 2, 1}) CHECK_FALSE(set(status).HasErrors);
    CHECK(test.Balance(2) == 100 + 200);
}

TEST_CASE("Talents require account levels and get more expensive") {
    TestBackend test;
    test.Credit("Coins", 100000);
    test.Credit("Energy", 100000);
    auto add = [&](int id, int talent) {
        return test.Ask("DT_ADD_TALENT",
                        {{"TALENT_DATA", Json({{"TALENT_ID", id}, {"TALENT_ENUM", talent}})}});
    };
    CHECK_FALSE(add(3, 0).HasErrors);
    CHECK(add(2, 1).HasErrors);  // account level 1 allows only one
    test.Play(2, 9);
    CHECK_FALSE(add(2, 1).HasErrors);
    CHECK(add(2, 1).ScriptData["RESPONSE"]["Coins"].Int() ==
          100100 - 100 - 150);  // requested twice, paid once
}

TEST_CASE(
    "Equipment from a gift on the map can be taken once, and not before its stage is reached") {
    std::string original = Content::Folder(), copy = TestFolder() + "/gifts";
    std::filesystem::copy(original, copy, std::filesystem::copy_options::recursive);
    std::string path = copy + "/backend/MapData.json", text = ReadFile(path).value_or("");
    constexpr std::string_view blueprints = "\"ItemID\": 904";
    REQUIRE(
        WriteFile(path, text.replace(text.find(blueprints), blueprints.size(), "\"ItemID\": 110")));
    Content::SetFolder(copy);
    {
        TestBackend test;
        auto add = [&](const char* localID) {
            Json item{{"ID", 110}, {"LocalID", localID}};
            return !test.Refuses("DT_ADD_TO_INVENTORY", {{"ITEM", item.Write()}});
        };
        test.Play(2, 6, false);
        CHECK_FALSE(add("early"));
        test.Play(2, 7, false);
        CHECK(add("first"));
        CHECK_FALSE(add("second"));
        test.Get("DT_SAVE_MAP_REWARD", {{"DATA", "Jungle_Waves"}});
        CHECK_FALSE(add("third"));
    }
    Content::SetFolder(original);
    std::filesystem::remove_all(copy);
}
