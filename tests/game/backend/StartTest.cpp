#include "game/backend/Collections.h"
#include "game/backend/InternetConnectionErrorPopup.h"
#include "game/items/Item.h"
#include "game/progression/quests/Quests.h"
#include "tests/game/backend/TestSession.h"

using namespace GamesparksData;

static const int Tables = int(Collections.size());  // without the settings

static int CountOf(const RecordingBackend& backend, std::string_view prefix) {
    return int(std::ranges::count_if(
        backend.exchanges, [&](auto& exchange) { return exchange.event.starts_with(prefix); }));
}

TEST_CASE("The first start loads every table, the second only compares checksums") {
    TestSession session;
    REQUIRE(session.ReachMenu());
    CHECK(CountOf(*session.backend, "LOAD_ONE_") == Tables + 1);
    CHECK(session.backend->exchanges[2].event == "DT_SAVE_LOAD_PLAYER");
    CHECK(GameSettings::ChapterToPlayID == 2);
    CHECK(PlayerData.Energy >= GameSettingsGS.MaximumEnergyAmount);
    CHECK(ChapterDataGS.at(5).Levels.size() > 1);
    CHECK(ActiveABTest.EnemyHealthMultiplier == 1);
    CHECK(dynamic_cast<VisiblyEquipableItem*>(ItemDataGS.at(610).get()));
    CHECK(dynamic_cast<OpenChestGoal*>(DailyQuestGoalsGS.at(6).get())->ChestType == 1);
    CHECK(DailyQuestsGS.at(2)->GoalsIDs == std::vector{2});
    std::string enemy = WriteRecord(EnemyDataGS.at(1)).Write();
    std::string playerID = PlayerID;

    EnemyDataGS.clear();
    session.Restart();
    REQUIRE(session.ReachMenu());
    CHECK(CountOf(*session.backend, "LOAD_ONE_") == 1);  // the settings
    CHECK(CountOf(*session.backend, "CHECKSUM_CHECK") == Tables);
    for (auto& exchange : session.backend->exchanges)
        if (exchange.event.starts_with("CHECKSUM_CHECK"))
            CHECK_FALSE(exchange.reply.ScriptData.Has("RESPONSE"));
    CHECK(WriteRecord(EnemyDataGS.at(1)).Write() == enemy);
    CHECK(PlayerID == playerID);
}

TEST_CASE("Loading survives errors and a lost connection") {
    TestSession session;
    session.backend->failsOnce = true;
    AdvanceFrames(20);
    REQUIRE(Scenes::ActiveName() == "LoadingScene");
    session.backend->SetAvailable(false);
    AdvanceFrames(3);
    CHECK_FALSE(InternetConnectionCheck::HasInternet);
    size_t requestCount = session.backend->exchanges.size();
    AdvanceFrames(50);
    CHECK(session.backend->exchanges.size() == requestCount);

    session.backend->SetAvailable(true);
    REQUIRE(session.ReachMenu());
    CHECK(CountOf(*session.backend, "LOAD_ONE_") == 2 * (Tables + 1));
    CHECK(DailyShopProductsGS.size() > 0);
}

TEST_CASE("A player whose profile can't be loaded is told so, and gets in as soon as possible") {
    TestSession session;
    session.backend->answers["DT_SAVE_LOAD_PLAYER"] = {
        .HasErrors = true, .Errors = {{"ERROR", "FAILED"}}, .ScriptData = {}};
    CHECK_FALSE(session.ReachMenu());
    CHECK(InternetConnectionErrorPopup::Instance->IsPopupActive());
    session.backend->answers.clear();
    REQUIRE(session.ReachMenu());
    CHECK_FALSE(InternetConnectionErrorPopup::Instance->IsPopupActive());
}

TEST_CASE("Unreadable files on the device never keep the game from starting") {
    TestSession session;
    REQUIRE(session.ReachMenu());
    FileEncryptor::SetString("EquippedItems", "[\"torn");
    FileEncryptor::SetString("ORDER_NUMBER_TO_PLAY", "two");
    FileEncryptor::Save("EquippedItems", true);
    FileEncryptor::Save("ORDER_NUMBER_TO_PLAY", true);
    std::string files = session.folder + "/torvaneData/enc/";
    WriteFile(files + "EnemyParameters.dat", "half a fi");
    WriteFile(files + "MapData.dat.new", "left by a crash");
    std::string preferences = session.folder + "/preferences.json";
    WriteFile(preferences, "{\"Music\": 1, \"Sou");

    session.Restart();
    REQUIRE(session.ReachMenu());
    CHECK(CountOf(*session.backend, "LOAD_ONE_") == 2);  // the settings, and the damaged table
    CHECK(CountOf(*session.backend, "DT_UPDATE_LOADOUT") == 0);
    CHECK(GameSettings::ChapterToPlayID == 2);
    CHECK(ReadFile(preferences + ".damaged"));
}
