#include <sys/wait.h>

#include <csignal>
#include <set>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Saves.h"
#include "tests/TestDisk.h"
#include "tests/TestLog.h"
#include "tests/standins/TestBackend.h"

static const Json& ItemOfSlot(const Json& profile, int slot) {
    for (const Json& item : profile["Inventory"].Items())
        if (item["ItemType"].Int() == slot) return item;
    static const Json none;
    return none;
}

// The reported profile must be the stored one, even after a restart.
static void CheckStored(TestBackend& test, const Json& reported) {
    CHECK(test.Profile() == reported);
    test.Restart();
    Json stored = test.Profile();
    stored["Session"] = reported["Session"];
    CHECK(stored == reported);
}

TEST_CASE(
    "A new player's first evening of runs, equipment, talents and gifts is recorded correctly") {
    TestBackend test;
    test.Restart();  // leaving before the first menu doesn't count as a session
    Json profile = test.Profile();
    CHECK(profile["MapProgress"]["Chapter"].Int() == 2);
    CHECK(profile["Inventory"].Size() == 0);
    CHECK(profile["Session"].Int() == 1);

    // If a run ends before the gift is picked up, the next one offers it again.
    CheckStored(test, test.Play(2, -1, false));
    profile = test.Play(2, 3);
    CHECK(profile["Inventory"].At(0)["ID"].Int() == 610);
    CHECK(profile["LootDrop"]["Items"].Size() == 0);
    profile = test.Play(2, 5);
    CheckStored(test, profile);
    CHECK(profile["Inventory"].Size() == 2);
    CHECK(profile["PlaythroughData"].At(0)["PlayCount"].Int() == 3);

    // The menu's lesson upgrades the new armour for free, once, and nothing else.
    Json armor = ItemOfSlot(profile, 3);
    CHECK(test.Refuses("LEVEL_UP_ITEM_FREE", {{"LOCAL_ID", ItemOfSlot(profile, 5)["LocalID"]}}));
    Json upgrade = test.Get("LEVEL_UP_ITEM_FREE", {{"LOCAL_ID", armor["LocalID"]}});
    CHECK(upgrade["Level"].Int() == 2);
    CHECK(upgrade["ScrollCount"].Int() == 3);
    CHECK(test.Refuses("LEVEL_UP_ITEM_FREE", {{"LOCAL_ID", armor["LocalID"]}}));

    test.Credit("Energy", 20, "Gift");
    profile = test.Play(2, 9);
    CHECK(profile["MapProgress"]["Chapter"].Int() == 3);
    CHECK(profile["LevelProgress"].At(0)["ChapterIndex"].Int() == 2);
    CHECK(profile["LevelProgress"].At(1)["ChapterIndex"].Int() == 102);
    CHECK(profile["Level"].Int() >= 3);
    CheckStored(test, profile);

    // The same report sent twice counts once.
    CHECK(test.EndRun(3, 2) != profile);
    CHECK(test.EndRun(3, 2) == test.Profile());
    CHECK(test.Profile()["PlaythroughData"].At(1)["PlayCount"].Int() == 1);

    test.Credit("Coins", 250, "LEVEL_END");  // in addition to the 100 from the start
    Json talents =
        test.Get("DT_ADD_TALENT", {{"TALENT_DATA", Json({{"TALENT_ID", 2}, {"TALENT_ENUM", 1}})}});
    CHECK(talents["Coins"].Int() == 250);
    talents = test.Get("DT_LEVEL_UP_TALENT", {{"TALENT_DATA", Json({{"TALENT_ENUM", 1}})}});
    CHECK(talents["Coins"].Int() == 100);
    CHECK(talents["AcquiredTalents"].At(0)["Level"].Int() == 2);

    CHECK(test.Get("CLAIM_DAILY_GIFT")["Currencies"]["currency2"].Int() == 300);
    CHECK(test.Refuses("CLAIM_DAILY_GIFT"));
    test.now += TestBackend::Day;
    test.Get("UNLOCK_NEXT_DAILY_GIFT");
    CHECK(test.Get("CLAIM_DAILY_GIFT")["Currencies"]["currency1"].Int() == 110);
    CheckStored(test, test.Profile());
}

TEST_CASE("Hunts, events and challenges give experience but unlock no chapters") {
    TestBackend test;
    test.Get("PLAY_BOSS_HUNT");
    test.Get("DEBIT_CURRENCY", TestBackend::Money("Energy", 0, "DEBIT_REASON", "EVENT_PLAY"));
    Json profile = test.EndRun(2, 9);  // a hunt is reported like a chapter
    CHECK(profile["CurrentXP"].Int() == 30);
    profile = test.EndRun(2, 8, Json::NewList(), Json::NewList(), true);
    profile = test.EndRun(300, 2);
    CHECK(profile["CurrentXP"].Int() == 90);
    CHECK(profile["LevelProgress"].Size() == 0);
    CHECK(profile["PlaythroughData"].Size() == 0);
}

TEST_CASE("The account level never exceeds the client's level table") {
    TestBackend test;
    Json collection{{"COLLECTION_NAME", "UserLevelUpParameters"}, {"DATASET_ID", 1}};
    size_t levels = test.Get("LOAD_ONE_DATASET", {{"DATA", collection}})["Parameters"].Size();
    int experience = 0;
    while (experience < 100'000)
        experience = test.Get("DT_CREDIT_EXPERIENCE", {{"AMOUNT", 40}})["CurrentXP"].Int();
    CHECK(test.Profile()["Level"].Int() == int(levels));
}

TEST_CASE("Beating the last chapter unlocks nothing beyond it") {
    TestBackend test;
    test.Credit("Energy", 100);
    test.Credit("Energy", 100);
    for (int chapter : {2, 3, 4, 5, 5}) test.Play(chapter, 9);
    CHECK(test.Profile()["MapProgress"]["Chapter"].Int() == 5);
}

TEST_CASE("Three equal items fuse into one of the next rarity, at their highest level") {
    TestBackend test;
    test.Get("DT_UNLOCK_ALL_ITEMS");
    test.Get("DT_UNLOCK_ALL_ITEMS");
    Json last = test.Get("DT_UNLOCK_ALL_ITEMS");
    test.Credit("Coins", 1000);
    test.Get("DT_ADD_SCROLLS", {{"SCROLL_JSON", R"({"ID": 901, "Count": 9, "ItemType": 0})"}});
    test.Get("DT_LEVEL_UP_ITEM", {{"LOCAL_ID", last.At(0)["LocalID"]}});

    Json equal = Json::NewList(), mixed = Json::NewList();
    Json inventory = test.Profile()["Inventory"];
    for (const Json& item : inventory.Items()) {
        if (item["ID"] == last.At(0)["ID"]) equal.Add(item["LocalID"]);
        if (item["ID"] == last.At(0)["ID"] || item["ID"] == last.At(1)["ID"])
            mixed.Add(item["LocalID"]);
    }
    mixed.Items().resize(3);
    auto fuse = [](const Json& items) {
        return Json({{"DATA", Json({{"ITEM_LIST", items}, {"LEVEL", 30}, {"FUSED_ITEM_ID", 0}})}});
    };
    CHECK(test.Refuses("DT_FUSE", fuse(mixed)));
    test.Get("DT_UPDATE_LOADOUT", {{"NEW_LOADOUT", equal.Write()}});
    CHECK(test.Profile()["Loadout"].Size() == 1);  // one item per slot

    size_t before = test.Profile()["Inventory"].Size();
    Json result = test.Get("DT_FUSE", fuse(equal))["NewItem"];
    CHECK(result["ID"].Int() == last.At(0)["ID"].Int() + 1);
    CHECK(result["Level"].Int() == 2);
    CHECK(test.Profile()["Inventory"].Size() == before - 2);
    CHECK(test.Profile()["Loadout"].Size() == 0);
    CHECK(test.Refuses("DT_FUSE", fuse(equal)));
}

TEST_CASE("A purchase interrupted by a crash is either complete or never happened") {
    TestBackend test;
    for (int round = 0; round < 20; ++round) {
        int started[2];
        REQUIRE(pipe(started) == 0);
        pid_t child = fork();
        if (child == 0) {  // buys as fast as it can until it is killed
            SetLogLevel(LogLevel::Silent);
            for (;;) {
                test.backend->SendEvent("BUY_VIRTUAL_GOOD",
                                        {{"DATA", Json({{"VG_SHORT_CODE", "VG_COIN_PACK_1"}})}},
                                        [](auto&) {});
                test.backend->SendEvent("CREDIT_CURRENCY",
                                        TestBackend::Money("Diamond", 20, "CREDIT_REASON", "CHEAT"),
                                        [](auto&) {});
                Mailbox::Deliver();
                if (write(started[1], "!", 1) < 0) _exit(1);
            }
        }
        char mark;
        REQUIRE(read(started[0], &mark, 1) == 1);
        usleep(useconds_t(313 * round));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        for (int end : started) close(end);
        test.Restart();
        // 20 diamonds buy 220 coins, and are credited back before the next purchase.
        int diamonds = test.Balance(1);
        CHECK((diamonds == 100 || diamonds == 80));
        CHECK((test.Balance(2) - 100) % 220 == 0);
        if (diamonds == 80) test.Credit("Diamond", 20);
    }
    CHECK(test.Balance(2) > 0);
}

TEST_CASE("A power cut loses at most the event in progress") {
    TestDisk disk(TestBackend::folder);
    TestBackend test;
    auto stored = [](const std::string& file) {
        Json player;
        LoadSave(file, [&](const Json& json) { player = backend::State::Read(json).Write(); });
        return player;
    };
    std::vector<Json> players{Json(), stored(test.file)};
    disk.Acknowledge();
    for (const char* good : {"VG_COIN_PACK_1", "VG_COMMON_CRATE", "VG_COMMON_CRATE"}) {
        test.Get("BUY_VIRTUAL_GOOD", {{"DATA", Json({{"VG_SHORT_CODE", good}})}});
        disk.Acknowledge();
        players.push_back(stored(test.file));
    }
    players.push_back(players.back());  // no event was in progress at the end

    Random random(1);
    const std::string after = TestBackend::folder + "-after";
    for (int step = 0; step < disk.StepCount(); ++step)
        for (int draw = 0; draw < 5; ++draw) {
            disk.RebuildAfterPowerCut(step, random, after);
            Json found = stored(after + "/player.json");
            size_t number = size_t(disk.AcknowledgedAt(step));
            CHECK((found == players[number] || found == players[number + 1]));
        }
    std::filesystem::remove_all(after);
}

TEST_CASE("Replies wait until their changes can be saved, and so do all later ones") {
    TestBackend test;
    test.Credit("Coins", 100);
    std::filesystem::remove_all(test.folder);
    WriteFile(test.folder, "in the way");
    TestLog log;
    std::vector<int> coins;
    auto recordCoins = [&](const BackendReply& reply) {
        coins.push_back(reply.ScriptData["RESPONSE"]["currency2"].Int());
    };
    for (int amount : {50, 0, 7})
        test.backend->SendEvent("CREDIT_CURRENCY",
                                TestBackend::Money("Coins", amount, "CREDIT_REASON", "LEVEL_END"),
                                recordCoins);
    AdvanceFrames(200);
    CHECK(coins.empty());
    CHECK_FALSE(test.backend->IsAvailable());
    CHECK_FALSE(test.backend->UnavailableReason().empty());
    CHECK(log.lines.size() == 1);

    DeleteFile(test.folder);
    AdvanceFrames(61);
    CHECK(coins == std::vector{250, 250, 257});
    CHECK(test.backend->IsAvailable());
    test.Restart();
    CHECK(test.Balance(2) == 257);
}

TEST_CASE("A damaged player file is set aside, and the previous one is used") {
    TestBackend test;
    test.Credit("Coins", 100);
    test.Credit("Coins", 1);
    WriteFile(test.file, R"({"Version": 1, "Profile")");
    TestLog log;
    test.Restart();
    CHECK(test.Balance(2) == 200);
    CHECK(log.Has("damaged"));
    CHECK(ReadFile(test.file + ".damaged").has_value());
}

static bool Contains(const Json& whole, const Json& part) {
    if (part.IsMap())
        return std::ranges::all_of(part.Members(), [&](const JsonMember& member) {
            return Contains(whole[member.key], member.value);
        });
    if (part.IsList()) return std::ranges::equal(whole.Items(), part.Items(), Contains);
    return whole == part;
}

// Unknown fields are skipped, so renaming one would cost players whatever it held.
TEST_CASE("Everything in a player's file is still there when it is stored again") {
    const Json player = *Content::Read("players", "rich");
    TestBackend test;
    REQUIRE(WriteFile(test.file, player.Write()));
    test.Restart();
    test.Credit("Coins", 1);
    const Json stored = Json::Parse(*ReadFile(test.file));
    CHECK(stored["Balances"]["currency2"] != player["Balances"]["currency2"]);
    for (const JsonMember& member : player["Profile"].Members()) {
        CAPTURE(member.key);
        CHECK(Contains(stored["Profile"][member.key], member.value));
    }
}

TEST_CASE("A player file that this version can't use is never replaced by a new player") {
    TestBackend test;
    test.Credit("Coins", 100);
    std::string good = ReadFile(test.file).value();
    good.erase(1, good.find(','));  // the checksum
    struct Case {
        std::string_view from, to;
    };
    for (Case c :
         {Case{"\"Version\":1", "\"Version\":2"},
          {"\"currency2\":200", "\"currency2\":-1"},
          {"\"Inventory\":[]", R"("Inventory":[{"ID":610,"LocalID":"a","Level":1,"ItemType":99}])"},
          {"\"PlayerID\":\"", "\"PlayerID\":\"\",\"Was\":\""},
          {"\"NumberOfConsecutiveDays\":0", "\"NumberOfConsecutiveDays\":7"},
          {"\"EnergyTimer\":-1", "\"EnergyTimer\":9000000000000000000"}}) {
        std::string text = good;
        size_t at = text.find(c.from);
        REQUIRE(at != text.npos);
        text.replace(at, c.from.size(), c.to);
        WriteFile(test.file, text);
        DeleteFile(test.file + ".previous");
        TestLog log;
        CHECK_THROWS_AS(test.Restart(), FileError);
        CHECK(ReadFile(test.file) == text);
    }
    WriteFile(test.file, good);
    test.Restart();
    CHECK(test.Balance(2) == 200);
}

TEST_CASE("No sequence of requests leads to debts or duplicate items") {
    TestBackend test(7);
    TestLog log;
    Random random(7);
    const char* currencies[] = {"Diamond", "Coins", "Energy", "ReviveRune", "Ticket"};
    const char* goods[] = {"VG_COMMON_CRATE", "VG_EPIC_CRATE_3", "VG_COMMON_CRATE_KEY",
                           "VG_COIN_PACK_1"};
    auto owned = [&] {
        Json items = test.Profile()["Inventory"];
        return items.Size() > 0 ? items.At(size_t(random.Range(0, int(items.Size()))))["LocalID"]
                                : Json("none");
    };
    for (int step = 0; step < 1500; ++step) {
        int amount = random.Range(-3, 400);
        const char* currency = currencies[random.Range(0, 5)];
        switch (random.Range(0, 10)) {
            case 0:
                test.Ask("CREDIT_CURRENCY",
                         TestBackend::Money(currency, amount, "CREDIT_REASON", "CHEAT"));
                break;
            case 1:
                test.Ask("DEBIT_CURRENCY",
                         TestBackend::Money(currency, amount, "DEBIT_REASON", "PLAY"));
                break;
            case 2:
                test.Ask("BUY_VIRTUAL_GOOD",
                         {{"DATA", Json({{"VG_SHORT_CODE", goods[random.Range(0, 4)]}})}});
                break;
            case 3:
                test.Ask(
                    "DT_FUSE",
                    {{"DATA", Json({{"ITEM_LIST", Json(Json::List{owned(), owned(), owned()})}})}});
                break;
            case 4:
                test.Ask("DT_LEVEL_UP_ITEM", {{"LOCAL_ID", owned()}});
                break;
            case 5: {
                Json item = test.Ask("GENERATE_EPIC_CRATE_ITEM").ScriptData["RESPONSE"];
                for (int i = 0; i < 2; ++i)
                    test.Ask("DT_ADD_TO_INVENTORY", {{"ITEM", item.Write()}});
                break;
            }
            case 6:
                test.Ask("DT_ADD_SCROLLS",
                         {{"SCROLL_JSON", test.Ask("GENERATE_SCROLL").ScriptData["RESPONSE"]}});
                break;
            case 7:
                test.Ask("LOOT_DROP_V3");
                break;
            case 8:
                test.Ask("PLAY_BOSS_HUNT");
                break;
            default:
                test.now += random.Range(0, 5) * TestBackend::Hour;
        }
    }
    Json player = test.Load();
    for (const JsonMember& balance : player["CURRENCIES"].Members())
        CHECK(balance.value.Int64() >= 0);
    std::set<std::string> ids;
    for (const Json& item : player["PLAYER"]["Inventory"].Items())
        CHECK(ids.insert(item["LocalID"].Text()).second);
    CHECK(ids.size() > 20);
}
