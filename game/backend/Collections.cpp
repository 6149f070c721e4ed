#include "game/backend/Collections.h"

#include "engine/Describe.h"
#include "game/backend/GamesparksData.h"
#include "game/equipment/Item.h"
#include "game/platform/RemoteConfigData.h"
#include "game/progression/Quests.h"

using namespace GamesparksData;

namespace {

// A fresh table replaces the old one; each record stands under one of its own fields.
template <class Key, class Record>
void Fill(std::map<Key, Record>& table, const Json& list, Key Record::*key) {
    table.clear();
    for (const Json& item : list.Items()) {
        Record record;
        ReadRecord(record, item);
        table[record.*key] = std::move(record);
    }
}

// The same for records of different classes, which a document holds as one of its lists.
template <class Document, class Record>
void FillKinds(std::map<int, std::shared_ptr<Record>>& table, const Json& json,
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

// Quests name the class of each object as "type", and write each list as an object with "values".
Json WithKinds(const Json& json) {
    if (json.IsList()) {
        Json list = Json::NewList();
        for (const Json& item : json.Items()) list.Add(WithKinds(item));
        return list;
    }
    if (!json.IsMap()) return json;
    if (json.Has("values")) return WithKinds(json["values"]);
    static const std::map<std::string, std::string> names{
        {"type", "$type"}, {"Goals", "GoalsIDs"}, {"Rewards", "RewardsIDs"}};
    Json map = Json::NewMap();
    for (const JsonMember& member : json.Members()) {
        auto name = names.find(member.key);
        map[name == names.end() ? member.key : name->second] = WithKinds(member.value);
    }
    return map;
}

void ReadWheels(const Json& json) {
    std::map<SpinningWheelType, SpinningWheelData> wheels;
    Fill(wheels, json["SpinningWheelData"], &SpinningWheelData::SpinningWheelType);
    SpinningWheelDataGS.clear();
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

void ReadMap(const Json& json) {
    MapData::BaseCoinPerChapter = json["BaseCoinsPerChapter"].Int();
    MapData::CoinIncreasePerChapter = json["CoinIncreasePerChapter"].Int();
    Fill(ChapterDataGS, json["Chapters"], &ChapterData::OrderNumber);
}

}  // namespace

DESCRIBE(ItemData, void, ItemsList)
DESCRIBE(QuestData, void, Quests, QuestGoals, QuestRewards)

const std::vector<Collection> Collections{
    {.name = "CollectionABTest",
     .convert =
         [](const Json& json) {
             Fill(CollectionAbTestParametersGS, json["CollectionAbTestParameters"],
                  &AbTestParameter::CollectionName);
         },
     .saved = "Saved Collection Ab Test",
     .loadError = "Collection Ab Test Load Response: ",
     .checksumError = "Collection Ab Test Parameters checksum: "},
    {.name = "CharacterParameters",
     .convert =
         [](const Json& json) {
             Fill(CharacterData, json["CharacterParameters"], &CharacterParametersData::ID);
         },
     .saved = "Saved CharacterParameters",
     .loadError = "<color=red>CharacterParametersDataCallback: ",
     .checksumError = "<color=red>ChecksumCallback: "},
    {.name = "CharacterLevelUpParameters",
     .convert =
         [](const Json& json) {
             Fill(CharacterLevelUpParametersGS, json["PlayerLevelUpParameters"],
                  &PlayerLevelUpParameters::ID);
         },
     .saved = "Saved CharacterLevelUpParameters",
     .loadError = "<color=red>LevelUpParametersResponse: ",
     .checksumError = "<color=red>ChecksumCallback: "},
    {.name = "EnemyParameters",
     .convert =
         [](const Json& json) { Fill(EnemyDataGS, json["Parameters"], &EnemyDataParameters::ID); },
     .saved = "Saved EnemyParameters",
     .loadError = "<color=red>LoadEnemyParametersCallback: ",
     .checksumError = "<color=red>LoadEnemyParametersCallback: "},
    {.name = "CHAPTERPARAMETERS",
     .convert = [](const Json& json) { ExperiencePerLevel = json["ExperiencePerLevel"].Int(); },
     .saved = "Saved Chapter Parameters",
     .loadError = "<color=red>LoadChapterParametersCallback: ",
     .checksumError = "<color=red>ChecksumCallback: ",
     .isDatatype = true,
     .dataset = 2,
     .datasetOfRetries = 2},
    {.name = "SkillParameters",
     .convert = [](const Json& json) { Fill(SkillDataGS, json["Skills"], &SkillParameters::ID); },
     .saved = "Saved SkillParameters",
     .loadError = "<color=red>LoadSkillParametersCallback: ",
     .checksumError = "<color=red>LoadSkillParametersCallback: "},
    {.name = "TalentParameters",
     .convert =
         [](const Json& json) {
             TalentStats::MaxLevel = json["MaxLevel"].Int();
             Fill(TalentDataGS, json["Talents"], &TalentData::ID);
         },
     .saved = "Talent Parameters Saved",
     .loadError = "<color=red>LoadTalentStatsResponse: ",
     .checksumError = "<color=red>ChecksumCallback: "},
    {.name = "TalentLevelCostParameters",
     .convert =
         [](const Json& json) {
             Fill(TalentLevelCostParametersGS, json["TalentCosts"],
                  &TalentLevelCostParameters::Level);
         },
     .saved = "Saved Talent Level Cost Parameters",
     .loadError = "<color=red>TalentLevelCostResponse: ",
     .checksumError = "<color=red>ChecksumCallback: "},
    {.name = "UserLevelUpParameters",
     .convert =
         [](const Json& json) {
             UserLevelUpParameters::XpPerSession = json["XpPerSession"].Int();
             Fill(UserLevelUpParametersGS, json["Parameters"], &LevelUpParameters::Level);
         },
     .saved = "Saved User Level Up Parameters",
     .loadError = "<color=red>UserLevelUpParametersCallback: ",
     .checksumError = "<color=red>ChecksumCallback: "},
    {.name = "ITEMS",
     .convert =
         [](const Json& json) { FillKinds<ItemData>(ItemDataGS, json, &ItemData::ItemsList); },
     .saved = "Saved Item Data ",
     .loadError = "<color=red>LoadItemResponse: ",
     .checksumError = "<color=red>ChecksumCallback: ",
     .isDatatype = true,
     .dataset = 1},
    {.name = "TrapParameters",
     .convert = [](const Json& json) { Fill(TrapDataGS, json["Parameters"], &TrapParameters::ID); },
     .saved = "Saved Trap Parameters",
     .loadError = "<color=red>LoadTrapParametersResponse: ",
     .checksumError = "<color=red>ChecksumCallback: "},
    {.name = "ItemUpgradeParameters",
     .convert =
         [](const Json& json) {
             Fill(ItemUpgradeParametersGS, json["Parameters"], &ItemUpgradeParameters::Level);
         },
     .saved = "Saved Item Upgrade Parameters",
     .loadError = "<color=red>LoadItemUpgradeParameters: ",
     .checksumError = "<color=red>ChecksumCallback: "},
    {.name = "SpinningWheelParameters",
     .convert = [](const Json& json) { ReadWheels(json); },
     .saved = "Saved Spinning Wheel Parameters",
     .loadError = "SpinningWheelLoadResponse: ",
     .checksumError = "SpinningWheel Checksum check: "},
    {.name = "EventParameters",
     .convert =
         [](const Json& json) { Fill(EventParametersGS, json["Events"], &EventParameters::ID); },
     .saved = "Saved Event Parameters",
     .loadError = "Event Parameters Load Response: ",
     .checksumError = "Event Parameters Checksum Check Callback: "},
    {.name = "BonusLevelCrateDropParameters",
     .convert =
         [](const Json& json) {
             Fill(BonusLevelCratesGS, json["Crates"], &BonusLevelCrateDropParameters::ID);
         },
     .saved = " Saved Bonus Level Crate Drop Parameters ",
     .loadError = "BonusLevelCrateDropResponseError: ",
     .checksumError = "Bonus Level Crate Drop Checksum Error: "},
    {.name = "ABTestParameters",
     .convert = [](const Json& json) { ReadTestGroups(json); },
     .saved = "Saved AB Test Parameters ",
     .loadError = "AB Test Parameters Load Error: ",
     .checksumError = "Checksum callback error: "},
    {.name = "EnemyScaleData",
     .convert = [](const Json& json) { Fill(ScaleDataGS, json["ScaleData"], &ScaleData::ID); },
     .saved = "Saved Enemy Scale Data ",
     .loadError = "Load Scale Data Response: ",
     .checksumError = "Checksum callback error: ",
     .loadErrorLevel = LogLevel::Info},
    {.name = "EnemyHealData",
     .convert = [](const Json& json) { Fill(HealDataGS, json["HealData"], &HealData::ID); },
     .saved = "Saved Enemy Heal Data ",
     .loadError = "Heal Data Response Error: ",
     .checksumError = "Enemy Heal Data Checksum response error: ",
     .checksumErrorLevel = LogLevel::Info},
    {.name = "WeatherDataConfiguration",
     .convert =
         [](const Json& json) {
             Fill(WeatherConfigurationDataGS, json["WeatherData"], &WeatherConfigurationData::ID);
         },
     .saved = "Saved Weather Configurations",
     .loadError = "Load Weather Configuration Response: ",
     .checksumError = "Checksum callback error: "},
    {.name = "DailyGiftRewards",
     .convert =
         [](const Json& json) {
             Fill(DailyGiftRewardsGS, json["DailyGiftRewards"], &DailyGiftReward::Day);
         },
     .saved = "Saved Daily Gift Rewards ",
     .loadError = "Load Daily Gift Rewards Error: ",
     .checksumError = "Daily Gift Rewards: "},
    {.name = "EnemyHealthDamageMultiplier",
     .convert =
         [](const Json& json) {
             Fill(EnemyHealthDamageMultipliersGS, json["Multipliers"], &Multiplier::ChapterIndex);
         },
     .saved = "Saved Enemy Health Damage Multiplier",
     .loadError = "EnemyDamageMultiplierResponse: ",
     .checksumError = "Checksum callback error: "},
    {.name = "EventUnlockParameters",
     .convert =
         [](const Json& json) {
             Fill(EventUnlockParametersGS, json["EventParameters"], &EventUnlockData::EventID);
         },
     .saved = "Saved Event Unlock Parameters",
     .loadError = "Load Event Unlock Parameters Response: ",
     .checksumError = "Event unlock parameters Checksum callback error: "},
    {.name = "PowerupConfiguration",
     .convert = [](const Json& json) { ReadPowerups(json); },
     .saved = "Saved Powerup Configuration",
     .loadError = "PowerupConfigurationLoadResponse ",
     .checksumError = "Powerup Configuration checksum: "},
    {.name = "DynamicDifficultyParameters",
     .convert =
         [](const Json& json) {
             Fill(DynamicDifficultyParametersGS, json["Parameters"],
                  &DynamicDifficultyParameters::DifficultyLevel);
         },
     .saved = "Saved DynamicDifficulty",
     .loadError = "DifficultyParametersError: ",
     .checksumError = ""},
    {.name = "Modificators",
     .convert =
         [](const Json& json) {
             Fill(ModificatorDataGS, json["Modificators"], &ModificatorData::ID);
         },
     .saved = "Saved Modificators",
     .loadError = "Load Modificator Data Error: ",
     .checksumError = "Modificator Data Checksum Error: "},
    {.name = "MainSpinningWheel",
     .convert = [](const Json& json) { ReadMainWheel(json); },
     .saved = "Saved Main Spinning Wheel",
     .loadError = "Main Spinning Wheel Load Response: ",
     .checksumError = "Main spinning wheel checksum error: "},
    {.name = "DAILYCHALLENGES",
     .convert =
         [](const Json& json) {
             Fill(DailyChallengesGS, json["DailyChallenges"], &DailyChallenge::ID);
         },
     .saved = "SavedDailyChallenges",
     .loadError = "Daily Challenge Load: ",
     .checksumError = "Daily challenge: ",
     .isDatatype = true,
     .dataset = 1},
    {.name = "DailyQuestRewards",
     .convert =
         [](const Json& json) {
             FillKinds<QuestData>(DailyQuestRewardsGS, WithKinds(json), &QuestData::QuestRewards);
         },
     .saved = "Saved Daily Quest Rewards",
     .loadError = "Load Quest Rewards Response Error: ",
     .checksumError = "Load Quest Rewards Response Error: "},
    {.name = "DailyQuestGoals",
     .convert =
         [](const Json& json) {
             FillKinds<QuestData>(DailyQuestGoalsGS, WithKinds(json), &QuestData::QuestGoals);
         },
     .saved = "Saved Daily Quest Goals",
     .loadError = "Daily quest goals response error: ",
     .checksumError = "Daily Quest Goals checksum callback error: "},
    {.name = "DailyQuests",
     .convert =
         [](const Json& json) {
             FillKinds<QuestData>(DailyQuestsGS, WithKinds(json), &QuestData::Quests);
         },
     .saved = "Saved Daily Quests",
     .loadError = "Load Daily Quest Response error: ",
     .checksumError = "Daily Quest checkusm error: "},
    {.name = "DailyQuestProgressBar",
     .convert =
         [](const Json& json) {
             Fill(DailyQuestProgressBarGS, json["ChestRewards"],
                  &DailyQuestProgressBarGamesparks::ChestID);
         },
     .saved = "Saved daily quest progress bar",
     .loadError = "Load Daily Quest Progress Bar error: ",
     .checksumError = "Checksum check callback: "},
    {.name = "NightmareModeSpinningWheel",
     .convert = [](const Json&) {},
     .saved = "Saved Nightmare Mode Spinning Wheel",
     .loadError = "Nightmare Mode Spinning Wheel Load Response: ",
     .checksumError = "Nightmare Mode Spinning Wheel checksum error: "},
    {.name = "MainSpinningWheelProgressRewards",
     .convert =
         [](const Json& json) {
             Fill(MainSpinningWheelProgressRewardsGS, json["RewardData"],
                  &MainSpinningWheelProgressRewards::WheelID);
         },
     .saved = "Saved main spinning wheel progress rewards",
     .loadError = "Main spinning wheel progress rewards: ",
     .checksumError = "Main spinning wheel progress rewards Checksum: "},
    {.name = "MapData",
     .convert = [](const Json& json) { ReadMap(json); },
     .saved = "Saved MapData collection",
     .loadError = "Load Map Data Response: ",
     .checksumError = "Checksum callback: "},
    {.name = "DAILYEVENTS",
     .convert =
         [](const Json& json) { Fill(DailyEventsGS, json["EventSequences"], &DailyEvents::Name); },
     .saved = "Saved DAILYEVENTS",
     .loadError = "Load DailyEvent Response: ",
     .checksumError = "ChecksumCallback",
     .isDatatype = true},
    {.name = "DailyShopProducts",
     .convert =
         [](const Json& json) {
             Fill(DailyShopProductsGS, json["Products"], &DailyShopProduct::ProductID);
         },
     .saved = "Saved Daily Shop Products",
     .loadError = "Daily shop products response: ",
     .checksumError = "Daily shop product error: "},
    {.name = "DAILYSHOP",
     .convert = [](const Json& json) { ActiveOffer = json["ActiveOffer"].Int(); },
     .saved = "Saved Daily shop",
     .loadError = "Daily shop load error",
     .checksumError = "Checksum callback: ",
     .isDatatype = true},
};
