#include "standins/backend/TableCheck.h"

#include <doctest/doctest.h>

#include <filesystem>

#include "engine/Content.h"
#include "engine/Files.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"

static std::string Check() {
    ContentReport report;
    CheckTables(report);
    std::string all;
    for (const std::string& error : report.errors) all += error + "\n";
    return all;
}

TEST_CASE("The game's tables are consistent, and each mistake is reported with file and line") {
    CHECK(Check() == "");

    struct Row {
        const char* table;
        const char* from;
        const char* to;
        const char* message;
    };
    const Row rows[] = {
        {"MapData", "\"ScaleID\": 5", "\"ScaleID\": 99", "is not in EnemyScaleData.json"},
        {"MapData", "\"PoolTag\": \"W3_\"", "\"PoolTag\": \"W3\"", "PoolTag must be"},
        {"MapData", "\"BaseCoinsPerChapter\"", "\"BaseCoinPerChapter\"",
         "needs the number BaseCoinsPerChapter"},
        {"MapData", "\"Jungle_Outpost\", \"EnemyConfiguration\": 0",
         "\"Jungle_Outpost\", \"EnemyConfiguration\": 30", "Jungle_Outpost has no enemy set 30"},
        {"MapData", "\"Desert_Boss\"", "\"Jungle_Boss\"", "not unique"},
        {"MapData", "\"DiamondsReward\", \"Value\": 10", "\"DiamondsReward\", \"Value\": 60",
         "more than MapRewards.json allows"},
        {"EnemyParameters", "\"ID\": 84", "\"ID\": 83", "83 is missing or not unique"},
        {"EnemyParameters", "\"ID\": 28,", "\"ID\": 228,", "ID 28 is not in EnemyParameters"},
        {"DailyGiftRewards", "\"DailyGiftRewardType\": 21", "\"DailyGiftRewardType\": 22",
         "cannot be a daily gift"},
        {"MainSpinningWheelProgressRewards", "\"RewardID\": 11", "\"RewardID\": 1",
         "cannot share its reward"},
        {"ITEMS", "IncreaseMovementStat", "IncreaseMovement", "unknown stat function"},
        {"ITEMS", "\"upgradedItemID\": 611", "\"upgradedItemID\": 621",
         "the same item in the next rarity"},
        {"ITEMS", "\"LocalizationID\": \"610\"", "\"LocalizationID\": \"619\"",
         "there is no text Item_619_Name"},
        {"SpinningWheelParameters", "\"Chance\": 32", "\"Chance\": 30", "100 %"},
        {"DailyQuests", "Fuse one equipment", "Fuse any type", "must not contain"},
        {"TalentParameters", "\"ID\": 14", "\"ID\": 15", "needs a record 14"},
        {"UserLevelUpParameters", "\"Level\": 7,", "\"Level\": 70,", "has no Level 7"},
        {"../backend-rules/Loot", "45, 43", "46, 43", "100 %"},
        {"../backend-rules/Loot", "\"SureEpicEvery\": 10", "\"SureEpicEvery\": 0",
         "must be above 0"},
        {"../backend-rules/Loot", "\"SureEpicEvery\"", "\"SureEpikEvery\"", "SureEpikEvery"},
        {"../backend-rules/Loot", "{\"ID\": 904", "{\"ID\": 610", "needs a blueprint's ID"},
        {"../backend-rules/NewPlayer", "\"Tickets\": 5", "\"Tickets\": -5", "must not be negative"},
        {"../backend-rules/NewPlayer", "\"Tickets\": 5", "\"Tickets\": \"five\"", "a whole number"},
        {"../backend-rules/DailyQuests", "[9]", "[99]", "99 is not in DailyQuests"},
        {"../backend-rules/Goods", "612", "1612", "1612 is not in ITEMS"},
        {"../backend-rules/MapRewards", "50", "0", "above 0"},
    };
    std::string original = Content::Folder();
    std::string copy = TestFolder() + "/tables";
    std::filesystem::copy(original, copy, std::filesystem::copy_options::recursive);
    TestLog log;
    for (const Row& row : rows) {
        std::string path = Text(copy, "/backend/", row.table, ".json");
        std::string text = ReadFile(path).value_or(""), broken = text;
        size_t at = broken.find(row.from);
        REQUIRE_MESSAGE(at != broken.npos, row.from);
        WriteFile(path, broken.replace(at, std::string_view(row.from).size(), row.to));
        Content::SetFolder(copy);
        std::string found = Check();
        CHECK_MESSAGE(found.find(row.message) != found.npos, row.message, " not in ", found);
        WriteFile(path, text);
    }
    Content::SetFolder(original);
    std::filesystem::remove_all(copy);
}
