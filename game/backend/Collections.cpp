#include "game/backend/Collections.h"

#include "engine/Describe.h"
#include "game/backend/GamesparksData.h"
#include "game/items/Item.h"  // looks up: the table makes items of every class
#include "game/platform/RemoteConfigData.h"
#include "game/progression/quests/Quests.h"  // looks up: the table makes quests of every class

using namespace GamesparksData;

namespace {

// Replaces the table's contents. `key` is the record's field to index it by.
template <class Key, class Record>
void Fill(std::map<Key, Record>& table, const Json& list, Key Record::*key) {
    table.clear();
    for (const Json& item : list.Items()) {
        Record record;
        ReadRecord(record, item);
        table[record.*key] = std::move(record);
    }
}

template <class Key, class Record>
auto Table(std::map<Key, Record>& table, const char* member, Key Record::*key) {
    return [&table, member, key](const Json& json) { Fill(table, json[member], key); };
}

// Replaces the table's contents with polymorphic records, which a document holds in one of its
// lists.
template <class Document, class Record>
void FillPolymorphic(std::map<int, std::shared_ptr<Record>>& table, const Json& json,
                     std::vector<std::shared_ptr<Record>> Document::*list) {
    Document document;
    ReadRecord(document, json);
    table.clear();
    for (const std::shared_ptr<Record>& record : document.*list)
        if (record) table[record->ID] = record;
}

struct ItemData {
    std::vector<std::shared_ptr<Item>> ItemsList;
};
struct QuestData {
    std::vector<std::shared_ptr<Quest>> Quests;
    std::vector<std::shared_ptr<QuestGoal>> QuestGoals;
    std::vector<std::shared_ptr<QuestReward>> QuestRewards;
};

}  // namespace

// Quests and map gifts give the class of each object as "type", and wrap each list in an object
// with "values".
Json NormalizeTypes(const Json& json) {
    if (json.IsList()) {
        Json list = Json::NewList();
        for (const Json& item : json.Items()) list.Add(NormalizeTypes(item));
        return list;
    }
    if (!json.IsMap()) return json;
    if (json.Has("values")) return NormalizeTypes(json["values"]);
    static const std::map<std::string, std::string> names{
        {"type", "$type"}, {"Goals", "GoalsIDs"}, {"Rewards", "RewardsIDs"}};
    Json map = Json::NewMap();
    for (const JsonMember& member : json.Members()) {
        auto name = names.find(member.key);
        map[name == names.end() ? member.key : name->second] = NormalizeTypes(member.value);
    }
    return map;
}

namespace {

void ReadItemUpgrades(const Json& json) {
    Fill(ItemUpgradeParametersGS, json["Parameters"], &ItemUpgradeParameters::Level);
    HighestItemLevels.clear();
    for (const Json& level : json["MaxLevels"].Items()) HighestItemLevels.push_back(level.Int());
}

void ReadWheels(const Json& json) {
    std::map<SpinningWheelType, SpinningWheelData> wheels;
    Fill(wheels, json["SpinningWheelData"], &SpinningWheelData::SpinningWheelType);
    SpinningWheelDataGS.clear();
    SpinningWheelDataGSBackup.clear();
    for (auto& [type, wheel] : wheels) SpinningWheelDataGS[type] = wheel.SpinningWheelRewards;
}

void ReadTestGroups(const Json& json) {
    Fill(ABTestsGS, json["ABTests"], &ABTestData::ID);
    bool isKnown = ABTestsGS.contains(RemoteConfigData::AbTestDataID);
    ActiveABTest = ABTestsGS[isKnown ? RemoteConfigData::AbTestDataID : 1];
}

void ReadPowerups(const Json& json) {
    PowerupPricesGS.clear();
    for (const Json& price : json["PowerupPrices"].Items()) PowerupPricesGS.push_back(price.Int());
    Fill(PowerUpConfigurationDataGS, json["Powerups"], &PowerupData::ID);
}

void ReadMainWheel(const Json& json) {
    MainSpinningWheel::BaseCoinsPerSegment = json["BaseCoinsPerSegment"].Int();
    MainSpinningWheel::CoinIncreasePerSegment = json["CoinIncreasePerSegment"].Int();
}

void ReadChapters(const Json& json) {
    MapData::BaseCoinPerChapter = json["BaseCoinsPerChapter"].Int();
    MapData::CoinIncreasePerChapter = json["CoinIncreasePerChapter"].Int();
    Fill(ChapterDataGS, NormalizeTypes(json["Chapters"]), &ChapterData::OrderNumber);
}

void ReadTalents(const Json& json) {
    TalentStats::MaxLevel = json["MaxLevel"].Int();
    Fill(TalentDataGS, json["Talents"], &TalentData::ID);
}

void ReadAccountLevels(const Json& json) {
    UserLevelUpParameters::XpPerSession = json["XpPerSession"].Int();
    Fill(UserLevelUpParametersGS, json["Parameters"], &LevelUpParameters::Level);
}

void ReadItems(const Json& json) {
    FillPolymorphic<ItemData>(ItemDataGS, json, &ItemData::ItemsList);
}

void ReadQuestRewards(const Json& json) {
    FillPolymorphic<QuestData>(DailyQuestRewardsGS, NormalizeTypes(json), &QuestData::QuestRewards);
}

void ReadQuestGoals(const Json& json) {
    FillPolymorphic<QuestData>(DailyQuestGoalsGS, NormalizeTypes(json), &QuestData::QuestGoals);
}

void ReadQuests(const Json& json) {
    FillPolymorphic<QuestData>(DailyQuestsGS, NormalizeTypes(json), &QuestData::Quests);
}

void ReadOldChapters(const Json& json) {
    ExperiencePerLevel = json["ExperiencePerLevel"].Int();
}

void ReadShopOfToday(const Json& json) {
    ActiveOffer = json["ActiveOffer"].Int();
}

}  // namespace

DESCRIBE(ItemData, void, ItemsList)
DESCRIBE(QuestData, void, Quests, QuestGoals, QuestRewards)

const std::vector<Collection> Collections{
    {"CollectionABTest",
     Table(CollectionAbTestParametersGS, "CollectionAbTestParameters",
           &AbTestParameter::CollectionName),
     "Saved Collection Ab Test",
     "Collection Ab Test Load Response: ", "Collection Ab Test Parameters checksum: "},
    {"CharacterParameters",
     Table(CharacterData, "CharacterParameters", &CharacterParametersData::ID),
     "Saved CharacterParameters",
     "<color=red>CharacterParametersDataCallback: ", "<color=red>ChecksumCallback: "},
    {"CharacterLevelUpParameters",
     Table(CharacterLevelUpParametersGS, "PlayerLevelUpParameters", &PlayerLevelUpParameters::ID),
     "Saved CharacterLevelUpParameters",
     "<color=red>LevelUpParametersResponse: ", "<color=red>ChecksumCallback: "},
    {"EnemyParameters", Table(EnemyDataGS, "Parameters", &EnemyDataParameters::ID),
     "Saved EnemyParameters",
     "<color=red>LoadEnemyParametersCallback: ", "<color=red>LoadEnemyParametersCallback: "},
    {"CHAPTERPARAMETERS",
     ReadOldChapters,
     "Saved Chapter Parameters",
     "<color=red>LoadChapterParametersCallback: ",
     "<color=red>ChecksumCallback: ",
     {.isDatatype = true, .dataset = 2, .retryDataset = 2}},
    {"SkillParameters", Table(SkillDataGS, "Skills", &SkillParameters::ID), "Saved SkillParameters",
     "<color=red>LoadSkillParametersCallback: ", "<color=red>LoadSkillParametersCallback: "},
    {"TalentParameters", ReadTalents, "Talent Parameters Saved",
     "<color=red>LoadTalentStatsResponse: ", "<color=red>ChecksumCallback: "},
    {"TalentLevelCostParameters",
     Table(TalentLevelCostParametersGS, "TalentCosts", &TalentLevelCostParameters::Level),
     "Saved Talent Level Cost Parameters",
     "<color=red>TalentLevelCostResponse: ", "<color=red>ChecksumCallback: "},
    {"UserLevelUpParameters", ReadAccountLevels, "Saved User Level Up Parameters",
     "<color=red>UserLevelUpParametersCallback: ", "<color=red>ChecksumCallback: "},
    {"ITEMS",
     ReadItems,
     "Saved Item Data ",
     "<color=red>LoadItemResponse: ",
     "<color=red>ChecksumCallback: ",
     {.isDatatype = true, .dataset = 1}},
    {"TrapParameters", Table(TrapDataGS, "Parameters", &TrapParameters::ID),
     "Saved Trap Parameters",
     "<color=red>LoadTrapParametersResponse: ", "<color=red>ChecksumCallback: "},
    {"ItemUpgradeParameters", ReadItemUpgrades, "Saved Item Upgrade Parameters",
     "<color=red>LoadItemUpgradeParameters: ", "<color=red>ChecksumCallback: "},
    {"SpinningWheelParameters", ReadWheels, "Saved Spinning Wheel Parameters",
     "SpinningWheelLoadResponse: ", "SpinningWheel Checksum check: "},
    {"EventParameters", Table(EventParametersGS, "Events", &EventParameters::ID),
     "Saved Event Parameters",
     "Event Parameters Load Response: ", "Event Parameters Checksum Check Callback: "},
    {"BonusLevelCrateDropParameters",
     Table(BonusLevelCratesGS, "Crates", &BonusLevelCrateDropParameters::ID),
     " Saved Bonus Level Crate Drop Parameters ",
     "BonusLevelCrateDropResponseError: ", "Bonus Level Crate Drop Checksum Error: "},
    {"ABTestParameters", ReadTestGroups, "Saved AB Test Parameters ",
     "AB Test Parameters Load Error: ", "Checksum callback error: "},
    {"EnemyScaleData",
     Table(ScaleDataGS, "ScaleData", &ScaleData::ID),
     "Saved Enemy Scale Data ",
     "Load Scale Data Response: ",
     "Checksum callback error: ",
     {.loadErrorLevel = LogLevel::Info}},
    {"EnemyHealData",
     Table(HealDataGS, "HealData", &HealData::ID),
     "Saved Enemy Heal Data ",
     "Heal Data Response Error: ",
     "Enemy Heal Data Checksum response error: ",
     {.checksumErrorLevel = LogLevel::Info}},
    {"WeatherDataConfiguration",
     Table(WeatherConfigurationDataGS, "WeatherData", &WeatherConfigurationData::ID),
     "Saved Weather Configurations",
     "Load Weather Configuration Response: ", "Checksum callback error: "},
    {"DailyGiftRewards", Table(DailyGiftRewardsGS, "DailyGiftRewards", &DailyGiftReward::Day),
     "Saved Daily Gift Rewards ", "Load Daily Gift Rewards Error: ", "Daily Gift Rewards: "},
    {"EnemyHealthDamageMultiplier",
     Table(EnemyHealthDamageMultipliersGS, "Multipliers", &Multiplier::ChapterIndex),
     "Saved Enemy Health Damage Multiplier",
     "EnemyDamageMultiplierResponse: ", "Checksum callback error: "},
    {"EventUnlockParameters",
     Table(EventUnlockParametersGS, "EventParameters", &EventUnlockData::EventID),
     "Saved Event Unlock Parameters", "Load Event Unlock Parameters Response: ",
     "Event unlock parameters Checksum callback error: "},
    {"PowerupConfiguration", ReadPowerups, "Saved Powerup Configuration",
     "PowerupConfigurationLoadResponse ", "Powerup Configuration checksum: "},
    {"DynamicDifficultyParameters",
     Table(DynamicDifficultyParametersGS, "Parameters",
           &DynamicDifficultyParameters::DifficultyLevel),
     "Saved DynamicDifficulty", "DifficultyParametersError: ", ""},
    {"Modificators", Table(ModificatorDataGS, "Modificators", &ModificatorData::ID),
     "Saved Modificators", "Load Modificator Data Error: ", "Modificator Data Checksum Error: "},
    {"MainSpinningWheel", ReadMainWheel, "Saved Main Spinning Wheel",
     "Main Spinning Wheel Load Response: ", "Main spinning wheel checksum error: "},
    {"DAILYCHALLENGES",
     Table(DailyChallengesGS, "DailyChallenges", &DailyChallenge::ID),
     "SavedDailyChallenges",
     "Daily Challenge Load: ",
     "Daily challenge: ",
     {.isDatatype = true, .dataset = 1}},
    {"DailyQuestRewards", ReadQuestRewards, "Saved Daily Quest Rewards",
     "Load Quest Rewards Response Error: ", "Load Quest Rewards Response Error: "},
    {"DailyQuestGoals", ReadQuestGoals, "Saved Daily Quest Goals",
     "Daily quest goals response error: ", "Daily Quest Goals checksum callback error: "},
    {"DailyQuests", ReadQuests, "Saved Daily Quests",
     "Load Daily Quest Response error: ", "Daily Quest checkusm error: "},
    {"DailyQuestProgressBar",
     Table(DailyQuestProgressBarGS, "ChestRewards", &DailyQuestProgressBarGamesparks::ChestID),
     "Saved daily quest progress bar",
     "Load Daily Quest Progress Bar error: ", "Checksum check callback: "},
    {"NightmareModeSpinningWheel", [](const Json&) {}, "Saved Nightmare Mode Spinning Wheel",
     "Nightmare Mode Spinning Wheel Load Response: ",
     "Nightmare Mode Spinning Wheel checksum error: "},
    {"MainSpinningWheelProgressRewards",
     Table(MainSpinningWheelProgressRewardsGS, "RewardData",
           &MainSpinningWheelProgressRewards::WheelID),
     "Saved main spinning wheel progress rewards",
     "Main spinning wheel progress rewards: ", "Main spinning wheel progress rewards Checksum: "},
    {"MapData", ReadChapters, "Saved MapData collection",
     "Load Map Data Response: ", "Checksum callback: "},
    {"DAILYEVENTS",
     Table(DailyEventsGS, "EventSequences", &DailyEvents::Name),
     "Saved DAILYEVENTS",
     "Load DailyEvent Response: ",
     "ChecksumCallback",
     {.isDatatype = true}},
    {"DailyShopProducts", Table(DailyShopProductsGS, "Products", &DailyShopProduct::ProductID),
     "Saved Daily Shop Products", "Daily shop products response: ", "Daily shop product error: "},
    {"DAILYSHOP",
     ReadShopOfToday,
     "Saved Daily shop",
     "Daily shop load error",
     "Checksum callback: ",
     {.isDatatype = true}},
};
