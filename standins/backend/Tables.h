// The parts of the tables under content/backend that the backend itself needs.
#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "engine/Json.h"
#include "standins/backend/Player.h"

namespace backend {

enum class Reward {
    Diamond,
    Coin,
    Energy,
    Skill,
    Blueprint,
    Item,
    CommonChestKey,
    EpicCrateKey,
    AngelSkill,
    Heal,
    BadPortal,
    EpicBadPortal,
    GoodPortal,
    EpicCrate,
    NecklaceBlueprint,
    GlovesBlueprint,
    WeaponBlueprint,
    ArmorBlueprint,
    HelmetBlueprint,
    LegsBlueprint,
    Experience,
    Ticket,
    ReviveRune,
    CommonCrate
};

struct RefillTime {
    int Minutes = 0;
    float Seconds = 0;
};

struct CoinPackRow {
    int CoinPack = 0, Price = 0, Value = 0;
};

struct SettingsTable {
    int MaximumEnergyAmount = 0, MaximumTicketAmount = 0;
    RefillTime EnergyRewardTimer;
    int TicketTimerInMinutes = 0;
    int OneDiamondValueInCoins = 0, TicketPriceInDiamonds = 0;
    std::map<int, int> ReviveRunePrices, DailyShopRunePrices, DailyShopTicketPrices, EnergyPrices;
    int CommonItemPrice = 0;
    int VideoCoins = 0, VideoDiamonds = 0, VideoEnergy = 0;
    int CommonCratePrice = 0, CommonCratePrice_2 = 0;
    int EpicCratePrice = 0, EpicCratePrice_2 = 0, EpicCratePrice_3 = 0, EpicCratePackPrice = 0;
    int CommonCrateRewardInHours = 0, EpicCrateRewardInHours = 0;
    int BossHuntPrice = 0, DailyChallengesPerTicket = 0;
    int EloRatingIncrease = 0, EloRatingDecrease = 0;
    std::vector<CoinPackRow> CoinPacks;
};

struct ItemRow {
    int ID = 0;
    std::string _name;
    int _rarity = 0, itemEquipmentType = 0, upgradedItemID = 0;
    Json itemStats;  // blueprints have none
    bool IsBlueprint() const { return itemStats.IsNull(); }
};

struct UpgradeRow {
    int Level = 0, Gold = 0, Scrolls = 0;
};

struct TalentCostRow {
    int Level = 0, Price = 0;
};

struct AccountLevelRow {
    int Level = 0, XpToNextLevel = 0;
};

struct MapThingRow {  // only what concerns equipment
    int ItemID = 0;
    std::vector<MapThingRow> chestContents;
};

struct MapGiftRow {
    std::string RewardID;
    int stage = 0;
    std::vector<MapThingRow> mapRewards;
};

struct ChapterRow {
    int OrderNumber = 0;
    Json Levels;
    std::vector<MapGiftRow> RewardItems;
    int LastLevel() const { return int(Levels.Size()) - 1; }
};

struct GoalRow {
    int ID = 0, RequiredAmount = 0;
};

struct IdList {
    std::vector<int> values;
};

struct QuestRow {
    std::string type;
    int ID = 0;
    bool IsEnabled = false;
    IdList Goals;
};

struct QuestRewardRow {
    std::string type;
    int ID = 0, Amount = 0;
};

struct ProgressChestRow {
    int ChestID = 0, ChestReward = 0;
};

struct MilestoneRow {
    int RewardID = 0, Amount = 0;
};

struct WheelRow {
    int WheelID = 0;
    std::vector<MilestoneRow> Rewards;
};

struct SectorRow {
    int RewardType = 0, Amount = 0;
};

struct LuckyWheelRow {
    std::vector<SectorRow> SpinningWheelRewards;
};

struct GiftRow {
    int DailyGiftRewardType = 0, Amount = 0;
};

struct GiftDayRow {
    int Day = 0;
    GiftRow DayRewards;
};

struct OfferRow {
    int Price = 0, CurrencyType = 0, RewardType = 0, Amount = 0, DailyAvailableAmount = 0;
};

struct ProductRow {
    int ProductID = 0;
    std::vector<OfferRow> Offers;
};

struct BuyInRow {
    int CurrencyType = 0, Amount = 0;
};

struct EventRow {
    int ID = 0;
    BuyInRow BuyIn;
    std::vector<SectorRow> Rewards;
};

struct ChallengeRow {
    int ID = 0;
    std::vector<SectorRow> Rewards;
};

struct CrateDropRow {
    std::vector<SectorRow> RewardDrop;
};

struct ModificatorRow {
    int ID = 0;
    float Value = 0;
};

struct NewPlayerRules {
    int Diamonds = 0, Coins = 0, Energy = 0, ReviveRunes = 0, Tickets = 0, FirstChapter = 0;
};

struct FirstGift {
    std::vector<int> Items;
    std::vector<StoredBlueprints> Scrolls;
};

struct MapRewardRules {  // for one reward on the chapter map
    int MostCoins = 0, MostDiamonds = 0, MostEnergy = 0;
};

struct RoomTurn {
    std::string LevelName;
    int EnemyConfiguration = 0;
};

struct LevelRules {
    std::map<std::string, std::vector<RoomTurn>> TakeTurns;  // what replaces a room in later runs
};

struct LootRules {
    std::array<int, 4> CommonCrateOdds{}, EpicCrateOdds{};  // percent, by rarity
    int SureEpicEvery = 0;                                  // epic crates per guaranteed epic item
    int FirstModelWeight = 0;  // relative to 1 for every other model of a slot
    int ItemChancePerRun = 0;  // percent
    int BlueprintStacksPerRun = 0, MostBlueprintsPerStack = 0;
    std::vector<FirstGift> FirstGifts;
};

struct QuestCondition {  // for these quests; 0 means no condition
    std::vector<int> Quests;
    int TotalPlays = 0, Level = 0, FusableItems = 0, EpicKeyOrDiamonds = 0, Chapter = 0,
        LastChapter = 0;
    bool Gift = false;           // today's must still be unclaimed
    int ExperienceToTalent = 0;  // gaining this much must allow another talent
};

struct QuestRules {
    int QuestsPerDay = 0, MostKillQuests = 0;
    std::vector<QuestCondition> Conditions;
};

struct GoodsRow {
    std::string ShortCode, Description;
    int Diamonds = 0, Coins = 0, Energy = 0;
    std::vector<int> Items;
    std::vector<StoredBlueprints> Blueprints;
    bool IsPack() const { return !Items.empty() || !Blueprints.empty(); }
    std::string ProductId() const;  // in the store
};

struct Tables {
    SettingsTable settings;
    std::vector<ItemRow> items;
    std::vector<UpgradeRow> upgrades;
    std::vector<int> highestItemLevels;  // by rarity
    std::vector<TalentCostRow> talentCosts;
    int experiencePerRun = 0;
    std::vector<AccountLevelRow> accountLevels;
    int baseCoins = 0, coinIncrease = 0;
    std::vector<ChapterRow> chapters;
    std::vector<GoalRow> goals;
    std::vector<QuestRow> quests;
    std::vector<QuestRewardRow> questRewards;
    std::vector<ProgressChestRow> progressChests;
    std::vector<WheelRow> wheels;
    std::vector<LuckyWheelRow> luckyWheels;
    std::vector<GiftDayRow> gifts;
    std::vector<ProductRow> products;
    std::vector<EventRow> events;
    std::vector<ChallengeRow> challenges;
    std::vector<CrateDropRow> crateDrops;
    std::vector<ModificatorRow> modificators;

    NewPlayerRules newPlayer;
    MapRewardRules mapRewards;
    LevelRules levels;
    LootRules loot;
    QuestRules questRules;
    std::vector<GoodsRow> goods;

    static Tables Load();
    // Returns a collection's document in the given variant, or the plain one if there is no such
    // variant; null if there is no such collection.
    static const Json* Document(const std::string& collection, int dataset);

    const ItemRow* Blueprint(int slot) const;
    int LastChapter() const;  // its order number
};

// Returns the row whose key field has this value, or null.
template <class Row, class Key>
const Row* Find(const std::vector<Row>& rows, Key Row::*field, const Key& key) {
    for (const Row& row : rows)
        if (row.*field == key) return &row;
    return nullptr;
}
template <class Row>
const Row* FindId(const std::vector<Row>& rows, int id) {
    return Find(rows, &Row::ID, id);
}

}  // namespace backend
