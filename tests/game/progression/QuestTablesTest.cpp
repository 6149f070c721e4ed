#include "game/progression/quests/DailyQuestConfigurator.h"

#include <doctest/doctest.h>

#include "engine/Describe.h"
#include "engine/Files.h"
#include "game/progression/quests/Quests.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"

using Tool = DailyQuestConfigurator;

template <class Record>
static std::string Listed(const std::vector<std::shared_ptr<Record>>& records) {
    std::string list;
    for (auto& record : records) list += WriteField(record).Write() + "\n";
    return list;
}

TEST_CASE("The developers' quest tables are unchanged after saving and loading") {
    TestLog log;
    std::string before = DataFolder(), folder = TestFolder();
    SetDataFolder(folder);
    Tool tool;
    tool.SaveAllQuestsInFile();
    tool.SaveAllQuestGoalsInFile();
    tool.SaveAllRewardsInFile();
    CHECK(Tool::LoadAllQuestsFromFile().size() == 23);
    CHECK(Tool::LoadQuestGoalsFromFile().size() == 22);
    CHECK(Listed(Tool::LoadAllQuestsFromFile()) == Listed(Tool::MakeAllQuests()));
    CHECK(Listed(Tool::LoadQuestGoalsFromFile()) == Listed(Tool::MakeQuestGoals()));
    CHECK(Listed(Tool::LoadAllRewardsFromFile()) == Listed(Tool::MakeQuestRewards()));
    for (const char* file : {"/DailyQuests.json", "/QuestGoals.json", "/QuestRewards.json"})
        CHECK(ReadFile(folder + file)->find('$') == std::string::npos);
    SetDataFolder(before);
}
