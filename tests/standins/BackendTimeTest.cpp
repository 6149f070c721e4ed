#include "engine/Content.h"
#include "tests/game/Chapters.h"
#include "tests/standins/TestBackend.h"

TEST_CASE("Energy refills one by one, never twice, and never beyond its limit") {
    TestBackend test;
    test.Get("DEBIT_CURRENCY", TestBackend::Money("Energy", 5, "DEBIT_REASON", "PLAY"));
    auto takeOne = [&] {
        return test
            .Get("CREDIT_CURRENCY",
                 TestBackend::Money("Energy", 1, "CREDIT_REASON", "TIME_REWARD"))["currency3"]
            .Int();
    };
    CHECK(takeOne() == 17);
    test.now += 3 * 60 * TestBackend::Second - 1500;  // the client may ask a little early
    CHECK(takeOne() == 18);
    CHECK(takeOne() == 18);
    test.now += 4 * 60 * TestBackend::Second;
    CHECK(test.Get("CALCULATE_TIME_REWARDS")["Currencies"]["currency3"].Int() == 19);
    test.now += 3 * TestBackend::Day;
    test.Restart();
    CHECK(test.Balance(3) == 20);
    CHECK(test.Get("GET_REWARD_TIMERS")["EnergyRewardTimer"].Int64() == -1);

    test.Credit("Energy", 20, "Gift");
    test.Credit("Energy", 20, "Gift");
    CHECK(test.Balance(3) == 40);
}

TEST_CASE("Energy refilled meanwhile is added to what a gift or a video brings") {
    TestBackend test;
    test.Get("DEBIT_CURRENCY", TestBackend::Money("Energy", 7, "DEBIT_REASON", "PLAY"));
    test.now += 10 * 60 * TestBackend::Second;  // refills three
    test.Credit("Energy", 5, "AD_WATCHED");
    CHECK(test.Balance(3) == 23);
}

TEST_CASE("A free crate is available once its waiting time is over, and is given once") {
    TestBackend test;
    Json crate{{"DATA", Json({{"VG_SHORT_CODE", "VG_COMMON_CRATE_KEY"},
                              {"PURCHASE_TYPE", "Crate"},
                              {"CRATE_TYPE", 0}})}};
    Json kind{{"CRATE_TYPE", 0}};
    CHECK(test.Refuses("BUY_VIRTUAL_GOOD", crate));
    CHECK(test.Get("DT_CREDIT_CRATE_KEY_ONLY", kind)["CommonTimer"].Int64() == test.now);

    test.now += 4 * TestBackend::Hour;
    Json credited = test.Get("DT_CREDIT_CRATE_KEY", kind);
    CHECK(credited["CommonTimer"].Int64() == -1);
    CHECK(credited["CrateKeys"].At(0)["Amount"].Int() == 2);
    Json taken = test.Get("BUY_VIRTUAL_GOOD", crate);
    CHECK(taken["CommonCrateRewardTimerStarted"].Int64() == test.now);
    CHECK(test.Get("BUY_VIRTUAL_GOOD", crate)["KEYS"].At(0)["Amount"].Int() == 0);
    CHECK(test.Refuses("BUY_VIRTUAL_GOOD", crate));
}

// Returns whether the client would ask for the next gift: it does while the gift after that one is
// locked.
static bool DoesClientRequestGift(const Json& gifts) {
    if (gifts["RewardCollectTime"].Int64() == -1) return false;
    int next = std::min(gifts["NumberOfConsecutiveDays"].Int() + 1, 6);
    return gifts["RewardUnlockStatus"].At(size_t(next)).Int() == 0;
}

TEST_CASE("There is one gift every day, for weeks, in every time zone") {
    for (int offset : {-12, 0, 12}) {
        TestBackend test;
        test.utcOffset = offset;
        int gifts = 0;
        for (int hour = 0; hour < 16 * 24; ++hour) {
            test.now += TestBackend::Hour;
            Json profile = test.Profile();
            if (DoesClientRequestGift(profile["DailyGiftData"])) test.Get("UNLOCK_NEXT_DAILY_GIFT");
            gifts += !test.Refuses("CLAIM_DAILY_GIFT");
        }
        INFO("hours from UTC: ", offset);
        CHECK(gifts == 17);  // the number of dates in this period
    }
}

TEST_CASE("Changing the time zone every hour still gives only one gift a day") {
    TestBackend test;
    Random random(4);
    int gifts = 0, hunts = 0;
    for (int hour = 0; hour < 10 * 24; ++hour) {
        test.now += TestBackend::Hour;
        // A zone where midnight has just passed, or a random one.
        int zone = 24 - hour % 24 - 12;
        test.utcOffset = hour % 2 ? zone : random.Range(-12, 15);
        test.Load();
        if (hour % 3) test.Get("UNLOCK_NEXT_DAILY_GIFT");
        if (hour % 4) continue;
        gifts += !test.Refuses("CLAIM_DAILY_GIFT");
        hunts += !test.Refuses("PLAY_BOSS_HUNT");
    }
    CHECK(gifts >= 10);
    CHECK(gifts <= 12);  // the number of dates in this period, worldwide
    CHECK(hunts <= 24);
}

TEST_CASE("Everything daily resets with the next day, and only then") {
    TestBackend test;
    auto buy = [&] { return !test.Refuses("DAILY_SHOP_PURCHASE_MADE", {{"OFFER", 0}}); };
    auto hunt = [&] { return !test.Refuses("PLAY_BOSS_HUNT"); };
    Json quests = test.Get("GENERATE_DAILY_QUESTS");
    CHECK(buy());
    CHECK(hunt());
    CHECK(hunt());
    for (int minutes : {0, 60, 11 * 60 - 60 - 1}) {  // until 22:59
        test.now += minutes * 60 * TestBackend::Second;
        CHECK(test.Get("RESET_DAILY_QUESTS") == quests);
        CHECK_FALSE(buy());
        CHECK_FALSE(hunt());
        CHECK(test.Refuses("RESET_BOSS_HUNT"));
    }
    test.now += TestBackend::Hour +
                59 * TestBackend::Second;  // a second before midnight counts as the new day, once
    CHECK(test.Get("RESET_BOSS_HUNT")["PlayCount"].Int() == 0);
    CHECK(buy());
    CHECK(hunt());
    quests = test.Get("RESET_DAILY_QUESTS");
    auto offer = [&] { return test.Ask("RESET_DAILY_SHOP").ScriptData["ActiveOffer"]; };
    Json todaysOffer = offer();
    test.now += 5 * TestBackend::Second;
    CHECK(test.Get("RESET_DAILY_QUESTS") == quests);
    CHECK(offer() == todaysOffer);
    CHECK_FALSE(buy());
    CHECK(test.Refuses("RESET_BOSS_HUNT"));
}

TEST_CASE("Setting the clock back repeats no day and blocks nothing") {
    TestBackend test;
    test.now += 300 * TestBackend::Day;
    test.Get("CLAIM_DAILY_GIFT");
    int64_t time = test.Get("GET_SERVER_TIME").Int64();
    for (bool isRestarted : {false, true}) {
        test.now -= 300 * TestBackend::Day;
        if (isRestarted) test.Restart();
        CHECK(test.Get("GET_SERVER_TIME").Int64() >= time);
        test.Get("UNLOCK_NEXT_DAILY_GIFT");
        CHECK(test.Refuses("CLAIM_DAILY_GIFT"));
        test.now += 300 * TestBackend::Day;
    }
    test.now -= 300 * TestBackend::Day;
    test.Get("GET_SERVER_TIME");
    test.now += TestBackend::Day;
    test.Get("UNLOCK_NEXT_DAILY_GIFT");
    CHECK_FALSE(test.Refuses("CLAIM_DAILY_GIFT"));
}

TEST_CASE("After the clock was ahead once, time still passes while the game is closed") {
    TestBackend test;
    test.now += 10 * TestBackend::Day;
    test.Load();
    test.now -= 10 * TestBackend::Day;
    test.Restart();
    test.Get("DEBIT_CURRENCY", TestBackend::Money("Energy", 10, "DEBIT_REASON", "PLAY"));
    test.now += 10 * TestBackend::Hour;
    test.Restart();
    CHECK(test.Balance(3) == 20);
}

TEST_CASE("A clock that restarts in 1970 every day costs no days, and any drift is made up later") {
    TestBackend test;
    auto drift = [&] {
        return (test.Get("GET_SERVER_TIME").Int64() - test.now) / TestBackend::Day;
    };
    int gifts = 0;
    for (int day = 1; day <= 100; ++day) {
        test.now = TestBackend::Day;
        test.Restart();
        test.Load();
        test.now = TestBackend::Start + day * TestBackend::Day;
        test.Load();
        test.Get("UNLOCK_NEXT_DAILY_GIFT");
        gifts += !test.Refuses("CLAIM_DAILY_GIFT");
    }
    CHECK(gifts == 100);
    CHECK(drift() <= 1);
    test.now += 3 * TestBackend::Day;
    CHECK(drift() == 0);
}

TEST_CASE("A player created in 1970 can be loaded in every time zone") {
    TestBackend test;
    std::filesystem::remove_all(test.folder);
    test.now = 0;
    test.Restart();
    test.Get("CLAIM_DAILY_GIFT");
    for (int offset : {5, -5, 14, -12}) {
        test.utcOffset = offset;
        CHECK(test.Profile()["UtcOffset"].Int() == offset);
        test.Restart();
    }
}

TEST_CASE("Setting the clock back by a day gives no second gift") {
    TestBackend test;
    test.now += 23 * TestBackend::Hour;
    test.Get("CLAIM_DAILY_GIFT");
    test.now -= TestBackend::Day;
    test.Load();
    test.now += 2 * TestBackend::Hour;
    CHECK(test.Profile()["UtcOffset"].Int() == 0);
    test.Get("UNLOCK_NEXT_DAILY_GIFT");
    CHECK(test.Refuses("CLAIM_DAILY_GIFT"));
}

// Returns the levels of a chapter's next run.
static Json::List LevelsOf(TestBackend& test, int chapter) {
    Json data{{"COLLECTION_NAME", "MapData"}, {"DATASET_ID", 1}};
    Json map = test.Get("LOAD_ONE_DATASET", {{"DATA", data}});
    return map["Chapters"].At(size_t(chapter - 1))["Levels"].Items();
}

TEST_CASE("Rooms alternate from run to run") {
    TestBackend test;
    auto levels = [&](int chapter = 2) {
        std::string names;
        for (const Json& level : LevelsOf(test, chapter))
            names += Text(level["LevelName"].Text(), level["EnemyConfiguration"].Int(), " ");
        return names;
    };
    std::string desert = levels(3);
    std::vector<std::string> turns{"Jungle_Batteries0"};
    const Json& rules = *Content::Read("backend-rules", "Levels");
    for (const Json& turn : rules["TakeTurns"]["Jungle_Batteries"].Items())
        turns.push_back(Text(turn["LevelName"].Text(), turn["EnemyConfiguration"].Int()));
    REQUIRE(turns.size() > 2);
    turns.push_back(turns.front());
    for (const std::string& room : turns) {
        INFO(room);
        CHECK(levels().find(room) != std::string::npos);
        CHECK(levels().ends_with("Jungle_Lagoon1 "));
        test.now += TestBackend::Day;
        test.Play(2, 3);
    }
    CHECK(levels(3) == desert);
}

TEST_CASE("A world's final bosses take turns from the first fight on, won or lost") {
    for (int number = 0; number < 4; ++number) {
        const Chapter& world = Chapters[number];
        INFO(world.name);
        TestBackend test;
        std::vector<std::string> all = BossesOf(world, "Last"), met;
        for (size_t fight = 0; fight < 2 * all.size(); ++fight) {
            Json level = LevelsOf(test, number + 2).back();
            const Json& room = *Content::Read("scenes", level["LevelName"].Text());
            const Json& sets = room["children"]["Enemies"]["components"]["EnemyInstantiation"];
            size_t set = size_t(level["EnemyConfiguration"].Int());
            met.push_back(sets["_enemyConfigurations"].At(set)["enemies"]["Q"].Text());
            const std::string& cinematic = level["CinematicScene"].Text();
            CHECK(cinematic.empty() == (fight != 0));
            if (!cinematic.empty())
                CHECK((*Content::Read("scenes", cinematic))["children"]["Boss"]["base"].Text() ==
                      met.back() + "Figure");
            test.now += TestBackend::Day;
            test.Play(number + 2, 7);  // ends before the boss
            test.now += TestBackend::Day;
            test.Play(number + 2, fight == 0 ? 8 : 9);
        }
        for (size_t fight = 0; fight < all.size(); ++fight) {
            CHECK(std::ranges::count(met, all[fight]) == 2);
            CHECK(met[fight] == met[fight + all.size()]);
        }
    }
}
