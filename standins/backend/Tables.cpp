#include "standins/backend/Tables.h"

#include <algorithm>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Text.h"

using namespace backend;

DESCRIBE(RefillTime, void, Minutes, Seconds)
DESCRIBE(CoinPackRow, void, CoinPack, Price, Value)
DESCRIBE(SettingsTable, void, MaximumEnergyAmount, MaximumTicketAmount, EnergyRewardTimer,
         TicketTimerInMinutes, OneDiamondValueInCoins, TicketPriceInDiamonds, ReviveRunePrices,
         DailyShopRunePrices, DailyShopTicketPrices, EnergyPrices, CommonItemPrice, VideoCoins,
         VideoDiamonds, VideoEnergy, CommonCratePrice, CommonCratePrice_2, EpicCratePrice,
         EpicCratePrice_2, EpicCratePrice_3, EpicCratePackPrice, CommonCrateRewardInHours,
         EpicCrateRewardInHours, BossHuntPrice, DailyChallengesPerTicket, EloRatingIncrease,
         EloRatingDecrease, CoinPacks)
DESCRIBE(ItemRow, void, ID, _name, _rarity, itemEquipmentType, upgradedItemID, itemStats)
DESCRIBE(UpgradeRow, void, Level, Gold, Scrolls)
DESCRIBE(TalentCostRow, void, Level, Price)
DESCRIBE(AccountLevelRow, void, Level, XpToNextLevel)
DESCRIBE(MapThingRow, void, ItemID, chestContents)
DESCRIBE(MapGiftRow, void, RewardID, stage, mapRewards)
DESCRIBE(ChapterRow, void, OrderNumber, Levels, RewardItems)
DESCRIBE(GoalRow, void, ID, RequiredAmount)
DESCRIBE(IdList, void, values)
DESCRIBE(QuestRow, void, type, ID, IsEnabled, Goals)
DESCRIBE(QuestRewardRow, void, type, ID, Amount)
DESCRIBE(ProgressChestRow, void, ChestID, ChestReward)
DESCRIBE(MilestoneRow, void, RewardID, Amount)
DESCRIBE(WheelRow, void, WheelID, Rewards)
DESCRIBE(SectorRow, void, RewardType, Amount)
DESCRIBE(LuckyWheelRow, void, SpinningWheelRewards)
DESCRIBE(GiftRow, void, DailyGiftRewardType, Amount)
DESCRIBE(GiftDayRow, void, Day, DayRewards)
DESCRIBE(OfferRow, void, Price, CurrencyType, RewardType, Amount, DailyAvailableAmount)
DESCRIBE(ProductRow, void, ProductID, Offers)
DESCRIBE(BuyInRow, void, CurrencyType, Amount)
DESCRIBE(EventRow, void, ID, BuyIn, Rewards)
DESCRIBE(ChallengeRow, void, ID, Rewards)
DESCRIBE(CrateDropRow, void, RewardDrop)
DESCRIBE(ModificatorRow, void, ID, Value)
DESCRIBE(NewPlayerRules, void, Diamonds, Coins, Energy, ReviveRunes, Tickets, FirstChapter)
DESCRIBE(MapRewardRules, void, MostCoins, MostDiamonds, MostEnergy)
DESCRIBE(RoomTurn, void, LevelName, EnemyConfiguration)
DESCRIBE(LevelRules, void, TakeTurns)
DESCRIBE(FirstGift, void, Items, Scrolls)
DESCRIBE(LootRules, void, CommonCrateOdds, EpicCrateOdds, SureEpicEvery, FirstModelWeight,
         ItemChancePerRun, BlueprintStacksPerRun, MostBlueprintsPerStack, FirstGifts)
DESCRIBE(QuestCondition, void, Quests, TotalPlays, Level, FusableItems, EpicKeyOrDiamonds, Chapter,
         LastChapter, Gift, ExperienceToTalent)
DESCRIBE(QuestRules, void, QuestsPerDay, MostKillQuests, Conditions)
DESCRIBE(GoodsRow, void, ShortCode, Description, Diamonds, Coins, Energy, Items, Blueprints)

namespace backend {

static const Json& Read(const std::string& name, const std::string& folder = "backend") {
    const Json* document = Content::Read(folder, name);
    if (!document)
        throw JsonError(Text("content/", folder, "/", name, ".json is missing or invalid"));
    return *document;
}

template <class Row>
static void ReadRows(std::vector<Row>& rows, const std::string& collection, const char* key) {
    for (const Json& record : Read(collection)[key].Items())
        ReadRecord(rows.emplace_back(), record);
}

Tables Tables::Load() {
    Tables tables;
    ReadRecord(tables.settings, Read("GameSettings")["Settings"]);
    ReadRows(tables.items, "ITEMS", "ItemsList");
    ReadRows(tables.upgrades, "ItemUpgradeParameters", "Parameters");
    for (const Json& level : Read("ItemUpgradeParameters")["MaxLevels"].Items())
        tables.highestItemLevels.push_back(level.Int());
    ReadRows(tables.talentCosts, "TalentLevelCostParameters", "TalentCosts");
    tables.experiencePerRun = Read("UserLevelUpParameters")["XpPerSession"].Int();
    ReadRows(tables.accountLevels, "UserLevelUpParameters", "Parameters");
    tables.baseCoins = Read("MapData")["BaseCoinsPerChapter"].Int();
    tables.coinIncrease = Read("MapData")["CoinIncreasePerChapter"].Int();
    ReadRows(tables.chapters, "MapData", "Chapters");
    ReadRows(tables.goals, "DailyQuestGoals", "QuestGoals");
    ReadRows(tables.quests, "DailyQuests", "Quests");
    ReadRows(tables.questRewards, "DailyQuestRewards", "QuestRewards");
    ReadRows(tables.progressChests, "DailyQuestProgressBar", "ChestRewards");
    ReadRows(tables.wheels, "MainSpinningWheelProgressRewards", "RewardData");
    ReadRows(tables.luckyWheels, "SpinningWheelParameters", "SpinningWheelData");
    ReadRows(tables.gifts, "DailyGiftRewards", "DailyGiftRewards");
    ReadRows(tables.products, "DailyShopProducts", "Products");
    ReadRows(tables.events, "EventParameters", "Events");
    ReadRows(tables.challenges, "DAILYCHALLENGES", "DailyChallenges");
    ReadRows(tables.crateDrops, "BonusLevelCrateDropParameters", "Crates");
    ReadRows(tables.modificators, "Modificators", "Modificators");

    const char* rules = "backend-rules";  // never sent to the client
    ReadRecord(tables.newPlayer, Read("NewPlayer", rules));
    ReadRecord(tables.mapRewards, Read("MapRewards", rules));
    ReadRecord(tables.levels, Read("Levels", rules));
    ReadRecord(tables.loot, Read("Loot", rules));
    ReadRecord(tables.questRules, Read("DailyQuests", rules));
    for (const Json& good : Read("Goods", rules)["Goods"].Items()) {
        ReadRecord(tables.goods.emplace_back(), good);
        for (StoredBlueprints& stack : tables.goods.back().Blueprints)
            if (const ItemRow* row = FindId(tables.items, stack.ID))
                stack.ItemType = row->itemEquipmentType;
    }
    return tables;
}

const Json* Tables::Document(const std::string& collection, int dataset) {
    std::string variant = Text(collection, ".", dataset);
    if (Content::FindFile("backend", variant)) return Content::Read("backend", variant);
    return Content::FindFile("backend", collection) ? Content::Read("backend", collection)
                                                    : nullptr;
}

std::string GoodsRow::ProductId() const {
    std::string id = ShortCode;
    for (char& c : id) c = char(std::tolower(c));
    return id;
}

const ItemRow* Tables::Blueprint(int slot) const {
    for (const ItemRow& item : items)
        if (item.IsBlueprint() && item.itemEquipmentType == slot) return &item;
    return nullptr;
}

int Tables::LastChapter() const {
    int last = 0;
    for (const ChapterRow& chapter : chapters) last = std::max(last, chapter.OrderNumber);
    return last;
}

}  // namespace backend
