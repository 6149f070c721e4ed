#include "game/progression/quests/DailyQuestConfigurator.h"

#include "engine/Files.h"
#include "game/backend/Collections.h"
#include "game/progression/quests/QuestCatalogue.h"
#include "game/progression/quests/Quests.h"
#include "game/services/ExtensionMethods.h"

DESCRIBE(DailyQuestConfigurator, Component, SaveAllQuestsInFile, SaveAllRewardsInFile,
         SaveAllQuestGoalsInFile)

static constexpr const char *QuestFile = "/DailyQuests.json", *RewardFile = "/QuestRewards.json",
                            *GoalFile = "/QuestGoals.json";

namespace {
struct GoalRow {
    const char *kind, *filter;  // "" for none
    int filterValue;
    const char* description;
    int required;
};
struct QuestRow {
    const char *kind, *name, *description;
    GoalRow goal;
};
struct Enemy {
    int id;
    const char* name;
};
}  // namespace

static constexpr GoalRow Goals[] = {
    {"DailyGiftGoal", "", 0, "Daily Gift", 1},
    {"FuseEquipmentGoal", "EquipmentID", -1, "Equipment fuse", 1},
    {"EquipmentUpgradeGoal", "EquipmentID", -1, "Equipment upgrade", 1},
    {"TalentUpgradeGoal", "TalentID", -1, "Talent upgrade", 1},
    {"OpenChestGoal", "ChestType", 0, "Common crate open", 1},
    {"OpenChestGoal", "ChestType", 1, "Common crate open", 1},
    {"PlayNormalStageGoal", "WheelID", -1, "Play segment 2 times", 2},
    {"PlayEventGoal", "EventID", -1, "Play event 1 time", 1},
    {"PlayChallengeGoal", "ChallengeID", -1, "Play challenge 1 time", 1},
    {"KillGoal", "EnemyID", 1, "Rush 10", 10},
    {"KillGoal", "EnemyID", 4, "Rocky 10", 10},
    {"KillGoal", "EnemyID", 3, "Zudir 10", 10},
    {"KillGoal", "EnemyID", 5, "Dozer 10", 10},
    {"KillGoal", "EnemyID", 22, "Betty 10", 10},
    {"KillGoal", "EnemyID", 26, "Poskok 10", 10},
    {"KillGoal", "EnemyID", 21, "Sandy", 10},
    {"KillGoal", "EnemyID", 23, "Veze", 10},
    {"KillGoal", "EnemyID", 25, "Sting", 10},
    {"KillGoal", "EnemyID", 35, "Dynamate", 10},
    {"KillGoal", "EnemyID", 37, "Li'l Chonk 10", 10},
    {"KillGoal", "EnemyID", 36, "Rovir", 10},
    {"KillGoal", "EnemyID", 43, "Crystal", 10},
};

static constexpr QuestRow Quests[] = {
    {"CollectDailyGiftQuest",
     "Daily gift Quest",
     "Claim one daily gift reward",
     {"DailyGiftGoal", "", 0, "Daily gift goal", 1}},
    {"FuseEquipmentQuest",
     "Fuse Equipment Quest",
     "Fuse one equipment",
     {"FuseEquipmentGoal", "EquipmentID", -1, "", 0}},
    {"UpgradeEquipmentQuest",
     "Upgrade Equipment Quest",
     "Upgrade equipment one time",
     {"EquipmentUpgradeGoal", "EquipmentID", -1, "", 0}},
    {"UpgradeTalentQuest",
     "Talent Upgrade Quest",
     "Upgrade talent one time",
     {"TalentUpgradeGoal", "TalentID", -1, "", 0}},
    {"OpenCrateQuest",
     "Open Common Crate Quest",
     "Open common crate",
     {"OpenChestGoal", "ChestType", 0, "", 0}},
    {"OpenCrateQuest",
     "Open Epic Crate Quest",
     "Open epic crate",
     {"OpenChestGoal", "ChestType", 1, "", 0}},
    {"PlayNormalStagesQuest",
     "Play Normal Stage Quest",
     "Play one normal stage",
     {"PlayNormalStageGoal", "WheelID", -1, "", 0}},
    {"PlayEventStagesQuest",
     "Play Event Stage Quest",
     "Play one event stage",
     {"PlayEventGoal", "EventID", -1, "", 1}},
    {"PlayChallengeStagesQuest",
     "Play Challenge Stage Quest",
     "Play one challenge stage",
     {"PlayChallengeGoal", "ChallengeID", -1, "", 0}},
};

static constexpr Enemy Enemies[] = {  // each has a quest of its own
    {1, "Rush"},          {4, "Rocky"},       {3, "Zudir"},  {5, "Dozer"},   {22, "Betty"},
    {26, "Poskok"},       {21, "Sandy"},      {23, "Veze"},  {25, "Sting"},  {35, "Dynamate"},
    {41, "Rock'n Troll"}, {37, "Li'l Chonk"}, {36, "Rovir"}, {43, "Crystal"}};

template <class Record>
static Record ReadPolymorphic(const Json& json) {
    Record record;
    ContentReader reader;
    reader.isStrict = false;
    ReadField(record, json, reader);
    for (const std::string& error : reader.errors) LogError(error);
    return record;
}

static std::shared_ptr<QuestGoal> MakeGoal(int id, const GoalRow& row) {
    Json goal{{"$type", row.kind},
              {"ID", id},
              {"Description", row.description},
              {"RequiredAmount", row.required}};
    if (*row.filter) goal[row.filter] = row.filterValue;
    return ReadPolymorphic<std::shared_ptr<QuestGoal>>(goal);
}

static std::shared_ptr<Quest> MakeQuest(int id, const QuestRow& row) {
    auto quest = ReadPolymorphic<std::shared_ptr<Quest>>(
        {{"$type", row.kind}, {"ID", id}, {"Name", row.name}, {"Description", row.description}});
    quest->QuestGoals = {MakeGoal(1, row.goal)};
    quest->QuestRewards = DailyQuestConfigurator::MakeQuestRewards();
    return quest;
}

std::vector<std::shared_ptr<QuestReward>> DailyQuestConfigurator::MakeQuestRewards() {
    auto reward = std::make_shared<QuestTestReward>();
    reward->ID = 1;
    return {reward};
}

std::vector<std::shared_ptr<QuestGoal>> DailyQuestConfigurator::MakeQuestGoals() {
    std::vector<std::shared_ptr<QuestGoal>> goals;
    for (const GoalRow& row : Goals) goals.push_back(MakeGoal(int(goals.size()) + 1, row));
    return goals;
}

std::vector<std::shared_ptr<Quest>> DailyQuestConfigurator::MakeAllQuests() {
    std::vector<std::shared_ptr<Quest>> quests;
    for (const QuestRow& row : Quests) quests.push_back(MakeQuest(int(quests.size()) + 1, row));
    for (auto [enemy, name] : Enemies) {
        std::string description = Text("Kill ", name, " 10 times");
        quests.push_back(
            MakeQuest(int(quests.size()) + 1, {"EnemyKillQuest",
                                               "Kill Enemy",
                                               description.c_str(),
                                               {"KillGoal", "EnemyID", enemy, name, 10}}));
    }
    return quests;
}

// Converts records to the format of the backend's tables, in which empty lists are null and
// "GoalsIDs" is called "Goals".
static Json AsTable(const Json& json) {
    if (json.IsList()) {
        Json values = Json::NewList();
        for (const Json& item : json.Items()) values.Add(AsTable(item));
        return values.Size() > 0 ? Json{{"type", "List"}, {"values", values}} : Json();
    }
    if (!json.IsMap()) return json;
    Json map = Json::NewMap();
    for (const JsonMember& member : json.Members()) {
        std::string key = member.key;
        if (key.ends_with("sIDs")) key.resize(key.size() - 3);
        map[key] = AsTable(member.value);
    }
    return map;
}

template <class Record>
static void Save(const std::vector<std::shared_ptr<Record>>& records, const char* file,
                 const char* what) {
    std::string path = DataFolder() + file;
    WriteFile(path, StringExtension::RemoveChar(AsTable(WriteField(records)).WritePretty(), '$'));
    LogInfo("<color=green>Saved daily quests ", what, "at path: ", path, "</color>");
}

void DailyQuestConfigurator::SaveAllQuestsInFile() {
    Save(MakeAllQuests(), QuestFile, "");
}
void DailyQuestConfigurator::SaveAllRewardsInFile() {
    Save(MakeQuestRewards(), RewardFile, "rewards ");
}
void DailyQuestConfigurator::SaveAllQuestGoalsInFile() {
    Save(MakeQuestGoals(), GoalFile, "goals ");
}

template <class Record>
static std::vector<std::shared_ptr<Record>> Load(const char* file) {
    std::string path = DataFolder() + file;
    Json table = Json::Parse(ReadFile(path).value_or("null"), path);
    return ReadPolymorphic<std::vector<std::shared_ptr<Record>>>(NormalizeTypes(table));
}

std::vector<std::shared_ptr<Quest>> DailyQuestConfigurator::LoadAllQuestsFromFile() {
    return Load<Quest>(QuestFile);
}
std::vector<std::shared_ptr<QuestReward>> DailyQuestConfigurator::LoadAllRewardsFromFile() {
    return Load<QuestReward>(RewardFile);
}
std::vector<std::shared_ptr<QuestGoal>> DailyQuestConfigurator::LoadQuestGoalsFromFile() {
    return Load<QuestGoal>(GoalFile);
}
