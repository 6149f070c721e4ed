#include "standins/backend/TableCheck.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numeric>
#include <set>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "standins/backend/TableRules.h"
#include "standins/backend/Tables.h"

using namespace backend;

namespace {

const Json& Document(const char* name) {
    static const Json none;
    const Json* document = Tables::Document(name, 1);
    return document ? *document : none;
}

const Json::List& Rows(const char* name) {
    for (const Table& table : tables)
        if (std::string_view(table.name) == name) return Document(name)[table.list].Items();
    return Document("").Items();
}

// Calls the function for every value at the end of a path such as "Chapters.Levels.ScaleID".
template <class Do>
void ForEach(const Json& json, std::string_view path, const Do& function) {
    if (json.IsList()) {
        for (const Json& item : json.Items()) ForEach(item, path, function);
    } else if (path.empty()) {
        function(json);
    } else {
        size_t dot = std::min(path.find('.'), path.size());
        const Json* next = json.Find(path.substr(0, dot));
        if (next) ForEach(*next, path.substr(std::min(dot + 1, path.size())), function);
    }
}

std::string AsText(const Json& value) {
    return value.IsText() ? value.Text() : value.Write();
}

class Checker {
public:
    explicit Checker(ContentReport& report) : report(report) {}

    void Require(bool isFine, const Json& at, std::string_view what) {
        if (!isFine) report.Fail(Text(at.FileAndLine(), ": ", what));
    }

    void CheckStructure() {
        for (const Table& table : tables) {
            const Json& document = Document(table.name);
            bool isThere = document.IsMap() && (!*table.list || document[table.list].IsList());
            if (!isThere) report.Fail(Text(table.name, ".json needs a list \"", table.list, "\""));
            for (const Json& row : Rows(table.name)) {
                if (!*table.key) continue;
                std::string key = AsText(row[table.key]);
                Require(row.Has(table.key) && keys[table.name].insert(key).second, row,
                        Text(table.key, " ", key, " is missing or not unique"));
            }
        }
        for (auto& [table, number] : neededNumbers)
            if (!Document(table)[number].IsInteger())
                report.Fail(Text(table, ".json needs the number ", number));
        for (const Needed& needed : NeededRecords())
            for (int id : needed.ids)
                if (!keys[needed.table].contains(std::to_string(id)))
                    report.Fail(Text(needed.table, ".json needs a record ", id));
        for (const Table& ladder : sequentialTables)
            for (int step = 1; step <= int(Rows(ladder.name).size()); ++step)
                if (!keys[ladder.name].contains(std::to_string(step)))
                    report.Fail(Text(ladder.name, ".json has no ", ladder.key, " ", step));
    }

    void CheckReferences() {
        for (const Reference& reference : references)
            ForEach(Document(reference.from), reference.field, [&](const Json& value) {
                bool isNone = value.Int() == reference.none && value.Int() <= 0;
                Require(isNone || keys[reference.to].contains(AsText(value)), value,
                        Text(reference.field, " ", AsText(value), " is not in ", reference.to,
                             ".json"));
            });
        std::set<std::string> known;
        for (const std::string& file : Content::Names("texts"))
            if (const Json* all = Content::Read("texts", file))
                for (const Json& text : (*all)["result"].Items()) known.insert(text["KEY"].Text());
        for (auto& [table, field, before, after] : texts)
            ForEach(Document(table), field, [&](const Json& value) {
                std::string key = before + AsText(value) + after;
                std::ranges::replace(key, ' ', '_');
                Require(known.contains(key), value, Text("there is no text ", key));
            });
    }

    void CheckLevels(const Json& levels) {
        Require(levels.Size() > 0, levels, "a run needs a level");
        for (size_t i = 0; i < levels.Size(); ++i) {
            const Json& level = levels.At(i);
            bool isLast = i + 1 == levels.Size();
            Require(!level["LevelName"].Text().empty() && !level["WeatherID"].Text().empty(), level,
                    "a level needs a LevelName and a WeatherID");
            Require(level["IsFinalLevel"].Bool() == isLast, level,
                    "only the last level must have IsFinalLevel");
        }
        const Json& first = levels.At(0);
        Require(levels.Size() == 1 || (first["EnemyConfiguration"].Int() == -1 &&
                                       first["CinematicScene"].Text().empty()),
                first, "a run's first level must have no enemies and no cinematic");
    }

    // Ignores scenes that don't exist yet; LogMissingScenes reports those.
    void CheckEnemySet(const Json& level) {
        const std::string& name = level["LevelName"].Text();
        if (!Content::FindFile("scenes", name)) return;
        Json scene = Content::ReadWithBases("scenes", name, report).value_or(Json());
        size_t sets = 0;  // of whichever spawner the mode uses
        for (const JsonMember& spawner : scene["children"]["Enemies"]["components"].Members())
            for (const char* list : {"_enemyConfigurations", "_waveConfigurations", "WaveDatas"})
                sets += spawner.value[list].Size();
        int set = level["EnemyConfiguration"].Int();
        Require(set >= -1 && set < int(sets), level, Text(name, " has no enemy set ", set));
    }
    void CheckEnemySets(const char* table, const char* levels) {
        ForEach(Document(table), levels, [&](const Json& level) { CheckEnemySet(level); });
    }

    void CheckRoomTurns() {
        LevelRules rules;
        auto need = [&](const std::string& room, const Json& at) {
            Require(Content::FindFile("scenes", room) != nullptr, at,
                    Text("there is no room ", room));
        };
        for (const JsonMember& turns : ReadRules("Levels", rules)["TakeTurns"].Members()) {
            need(turns.key, turns.value);
            for (const Json& room : turns.value.Items()) {
                need(room["LevelName"].Text(), room);
                CheckEnemySet(room);
            }
        }
    }

    void CheckChapters() {
        CheckEnemySets("MapData", "Chapters.Levels");
        CheckEnemySets("EventParameters", "Events.Levels");
        CheckEnemySets("DAILYCHALLENGES", "DailyChallenges.LevelSequences.Levels");
        for (const Json& chapter : Rows("MapData")) {
            int order = chapter["OrderNumber"].Int();
            Require(chapter["PoolTag"].Text() == Text("W", order, "_"), chapter,
                    "PoolTag must be W, the OrderNumber and _");
            Require(chapter["LevelFrameConfig"].Int() == order, chapter,
                    "LevelFrameConfig must equal the OrderNumber");
            Require(chapter["EnemyDamage"].Int() > 0, chapter, "EnemyDamage must be above 0");
            Require(chapter["Levels"].Size() >= 3, chapter,
                    "a chapter needs at least three levels");
            CheckLevels(chapter["Levels"]);
        }
    }

    void CheckMapGifts() {
        MapRewardRules limits;
        ReadRules("MapRewards", limits);
        std::set<std::string> ids;
        for (const Json& chapter : Rows("MapData"))
            for (const Json& gift : chapter["RewardItems"].Items()) {
                const std::string& id = gift["RewardID"].Text();
                Require(!id.empty() && ids.insert(id).second, gift,
                        "RewardID is missing or not unique");
                int stage = gift["stage"].Int();
                Require(stage > 0 && stage < int(chapter["Levels"].Size()), gift,
                        "the chapter has no such stage");
                CheckMapThings(gift, "mapRewards", limits);
            }
    }
    void CheckMapThings(const Json& gift, const char* list, const MapRewardRules& limits) {
        Require(gift[list].Size() > 0, gift, "a gift must not be empty");
        for (const Json& thing : gift[list].Items()) {
            const std::string& type = thing["type"].Text();
            int value = thing["Value"].Int();
            auto isUpTo = [value](int limit) { return value > 0 && value <= limit; };
            if (type == "ChestMapReward")
                CheckMapThings(thing, "chestContents", limits);
            else if (type == "ItemMapReward")
                RequireKey(thing["ItemID"], "ITEMS");
            else
                Require((type == "CoinReward" && isUpTo(limits.MostCoins)) ||
                            (type == "DiamondsReward" && isUpTo(limits.MostDiamonds)) ||
                            (type == "EnergyMapReward" && isUpTo(limits.MostEnergy)),
                        thing, "unknown type of gift, or more than MapRewards.json allows");
        }
    }

    // Characters find their table row by the ID in their template.
    void CheckTemplates() {
        for (const std::string& name : Content::Names("templates/characters")) {
            const Json* file = Content::Read("templates", name);
            if (!file) continue;
            for (auto [component, table] : {std::pair{"EnemyParameters", "EnemyParameters"},
                                            {"PlayerParameters", "CharacterParameters"}}) {
                const Json& id = (*file)["components"][component]["ID"];
                Require(id.Int() == 0 || keys[table].contains(AsText(id)), id,
                        Text("ID ", AsText(id), " is not in ", table, ".json"));
            }
        }
    }

    void CheckFighters() {
        for (const Json& enemy : Rows("EnemyParameters"))
            Require(enemy["HP"].Int() >= 140 && enemy["XP"].Int() >= 1, enemy,
                    "HP must be 140 or more, and XP above 0");
        for (const Json& hero : Rows("CharacterParameters"))
            for (const char* field : {"HP", "Damage", "AttackSpeed", "MovementSpeed"})
                Require(hero[field].Number() > 0, hero, Text(field, " must be above 0"));
        for (const Json& group : Rows("ABTestParameters"))
            for (const JsonMember& member : group.Members())
                Require(!member.key.ends_with("Multiplier") || member.value.Number() > 0,
                        member.value, Text(member.key, " must be above 0"));
        for (const Json& table : Rows("CharacterLevelUpParameters"))
            for (const char* field : {"XpParameters", "DoubleLevelUp"})
                Require(table[field].Size() > 0 && IsRising(table[field].Items()), table,
                        Text(field, " must increase from entry to entry"));
        int before = 0;
        for (const Json& level : Rows("UserLevelUpParameters")) {
            Require(level["XpToNextLevel"].Int() > before, level,
                    "XpToNextLevel must increase from level to level");
            before = level["XpToNextLevel"].Int();
        }
    }

    void CheckItems() {
        std::map<int, int> blueprints;
        std::set<std::string> kinds;
        bool hasWeapon = false;
        for (const Json& item : Rows("ITEMS")) {
            const std::string& type = item["$type"].Text();
            int slot = item["itemEquipmentType"].Int(), rarity = item["_rarity"].Int();
            Require(slot >= 0 && slot < SlotCount && rarity >= 0 && rarity <= 4, item,
                    "unknown slot or rarity");
            if (type == "ScrollItem") {
                ++blueprints[slot];
                continue;
            }
            hasWeapon = hasWeapon || slot == Weapon;
            Require(type == "EquipableItem" || type == "VisiblyEquipableItem", item,
                    "unknown $type");
            Require(type == "EquipableItem" || !item["prefabLocation"].Text().empty(), item,
                    "needs prefabLocation");
            Require(kinds.insert(Text(item["_name"].Text(), rarity, slot)).second, item,
                    "another item has the same name, rarity and slot");
            CheckUpgrade(item);
            CheckStats(item);
        }
        for (int slot = 0; slot < SlotCount; ++slot)
            if (blueprints[slot] != 1)
                report.Fail(Text("ITEMS.json needs exactly one blueprint for slot ", slot));
        if (!hasWeapon) report.Fail("ITEMS.json needs a weapon");
        // The upgrade screen shows a price even at the highest level.
        if (Rows("ItemUpgradeParameters").size() < 30)
            report.Fail("ItemUpgradeParameters.json needs at least 30 levels");
    }

    void CheckWheels() {
        for (const Json& wheel : Rows("SpinningWheelParameters")) {
            const Json::List& sectors = wheel["SpinningWheelRewards"].Items();
            bool isMenuWheel = wheel["SpinningWheelType"].Int() == 4;
            double chances = 0;
            int blueprints = 0;
            for (const Json& sector : sectors) {
                Reward reward = Reward(sector["RewardType"].Int());
                chances += sector["Chance"].Number();
                blueprints += reward == Reward::Blueprint;
                Require(isMenuWheel ? IsMenuReward(reward) : IsStageReward(reward), sector,
                        "this wheel cannot give this RewardType");
            }
            Require(sectors.size() == 6 && std::abs(chances - 100) < 0.01, wheel,
                    "needs six sectors whose chances add up to 100 %");
            // A random value of exactly 0 picks the first sector, whatever its chance.
            Require(wheel["SpinningWheelRewards"].At(0)["Chance"].Number() > 0, wheel,
                    "the first sector needs a Chance above 0");
            Require(blueprints == (isMenuWheel ? 1 : 0), wheel,
                    "the menu's wheel needs one blueprint sector, other wheels none");
        }
    }

    void CheckModes() {
        for (const Json& event : Rows("EventParameters")) {
            CheckLevels(event["Levels"]);
            bool isHunt = event["ID"].Int() == 6;
            Require(
                !isHunt || (event["BuyIn"]["Amount"].Int() == 0 && event["Rewards"].Size() == 0),
                event, "the boss hunt must have a BuyIn of 0 and no Rewards");
        }
        for (const Json& event : Rows("EventParameters"))
            if (!keys["EventUnlockParameters"].contains(AsText(event["ID"])))
                Require(false, event, "this event is not in EventUnlockParameters.json");
        for (const Json& challenge : Rows("DAILYCHALLENGES")) {
            Require(challenge["LevelSequences"].Size() == 3, challenge,
                    "needs three LevelSequences");
            for (const Json& sequence : challenge["LevelSequences"].Items())
                CheckLevels(sequence["Levels"]);
            int64_t mainRewards = std::ranges::count_if(
                challenge["Rewards"].Items(),
                [](const Json& reward) { return reward["IsMainReward"].Bool(); });
            Require(mainRewards == 1 && challenge["Rewards"].Size() > 1, challenge,
                    "needs exactly one main reward, and at least one other");
            for (const Json& reward : challenge["Rewards"].Items())
                Require(IsChallengeReward(Reward(reward["RewardType"].Int())), reward,
                        "a challenge cannot give this RewardType");
        }
    }

    void CheckQuests() {
        for (const char* name : {"DailyQuests", "DailyQuestGoals", "DailyQuestRewards"})
            for (const Json& row : Rows(name)) {
                Require(IsQuestClass(row["type"].Text()), row, "unknown class");
                for (const char* field : {"Name", "Description"}) {
                    const std::string& text = row[field].Text();
                    // The client puts a $ before these two words wherever they occur.
                    Require(text.find("type") == text.npos && text.find("values") == text.npos, row,
                            Text(field, " must not contain \"type\" or \"values\""));
                }
            }
        for (const Json& quest : Rows("DailyQuests"))
            Require(quest["Goals"]["values"].Size() == 1, quest, "a quest needs exactly one goal");
        for (const Json& goal : Rows("DailyQuestGoals"))
            Require(goal["RequiredAmount"].Int() > 0, goal, "RequiredAmount must be above 0");
        std::set<int> chestRewards;
        for (const Json& chest : Rows("DailyQuestProgressBar"))
            chestRewards.insert(chest["ChestReward"].Int());
        // The wheel writes its milestones' amounts into the reward records.
        ForEach(Document("MainSpinningWheelProgressRewards"), "RewardData.Rewards.RewardID",
                [&](const Json& id) {
                    Require(!chestRewards.contains(id.Int()), id,
                            "a milestone cannot share its reward with a chest");
                });
    }

    void CheckShop() {
        const Json& settings = Document("GameSettings")["Settings"];
        for (const char* field :
             {"MaximumEnergyAmount", "MaximumTicketAmount", "OneDiamondValueInCoins",
              "TicketPriceInDiamonds", "CommonCratePrice", "CommonCratePrice_2", "EpicCratePrice",
              "EpicCratePrice_2", "EpicCratePrice_3", "EpicCratePackPrice",
              "CommonCrateRewardInHours", "EpicCrateRewardInHours", "TicketTimerInMinutes",
              "DailyChallengesPerTicket", "BossHuntPrice", "CommonItemPrice", "VideoCoins",
              "VideoDiamonds", "VideoEnergy"})
            Require(settings[field].Int() > 0, settings, Text(field, " must be above 0"));
        for (const char* field :
             {"ReviveRunePrices", "DailyShopRunePrices", "DailyShopTicketPrices", "EnergyPrices"})
            for (auto& [amount, price] : settings[field].Members())
                Require(std::atoi(amount.c_str()) > 0 && price.Int() > 0, price,
                        Text(field, " must be above 0"));
        for (const char* field : {"DailyShopRunePrices", "DailyShopTicketPrices", "EnergyPrices"})
            Require(settings[field].Size() == 1, settings,
                    Text(field, " must have exactly one offer"));
        std::set<int> packs;
        for (const Json& pack : settings["CoinPacks"].Items()) packs.insert(pack["CoinPack"].Int());
        Require(packs == std::set<int>{1, 2, 3}, settings, "CoinPacks must be 1, 2 and 3");
        for (const Json& product : Rows("DailyShopProducts"))
            for (const Json& offer : product["Offers"].Items()) {
                Reward reward = Reward(offer["RewardType"].Int());
                Require(reward == Reward::Coin || reward == Reward::Blueprint ||
                            reward == Reward::EpicCrate || reward == Reward::CommonCrate,
                        offer, "the daily shop cannot sell this RewardType");
                Require(offer["CurrencyType"].Int() <= 1, offer,
                        "the daily shop accepts only diamonds and coins");
            }
        for (const Json& day : Rows("DailyGiftRewards"))
            Require(IsGift(Reward(day["DayRewards"]["DailyGiftRewardType"].Int())), day,
                    "this DailyGiftRewardType cannot be a daily gift");
        std::set<int> tiers;
        for (const Json& powerup : Rows("PowerupConfiguration"))
            tiers.insert(powerup["Tier"].Int());
        const Json& powerups = Document("PowerupConfiguration");
        Require(tiers == std::set<int>{1, 2, 3} && powerups["PowerupPrices"].Size() >= 3, powerups,
                "there must be powerups of tiers 1, 2 and 3, and at least three PowerupPrices");
    }

    void CheckRules() {
        NewPlayerRules player;
        const Json& start = ReadRules("NewPlayer", player);
        Require(std::min({player.Diamonds, player.Coins, player.Energy, player.ReviveRunes,
                          player.Tickets}) >= 0,
                start, "starting balances must not be negative");
        Require(keys["MapData"].contains(std::to_string(player.FirstChapter)), start,
                "FirstChapter is not in MapData.json");

        MapRewardRules map;
        const Json& rewards = ReadRules("MapRewards", map);
        Require(std::min({map.MostCoins, map.MostDiamonds, map.MostEnergy}) > 0, rewards,
                "all limits must be above 0");

        QuestRules quests;
        const Json& conditions = ReadRules("DailyQuests", quests);
        Require(quests.QuestsPerDay > 0 && quests.MostKillQuests >= 0, conditions,
                "QuestsPerDay must be above 0, and MostKillQuests not negative");
        ForEach(conditions, "Conditions.Quests",
                [&](const Json& quest) { RequireKey(quest, "DailyQuests"); });
        CheckRoomTurns();
        CheckLoot();
        CheckGoods();
    }

private:
    // Unlike the game, which ignores them, this reports unknown fields and wrong types.
    template <class Rules>
    const Json& ReadRules(const char* name, Rules& rules) {
        static const Json none;
        const Json* file = Content::Read("backend-rules", name);
        if (!file) report.Fail(Text("content/backend-rules/", name, ".json is missing or invalid"));
        if (file) ReadStrictly(rules, *file);
        return file ? *file : none;
    }
    template <class Rules>
    void ReadStrictly(Rules& rules, const Json& json) {
        ContentReader reader;
        ReadDescribed(&rules, json, reader, TypeName<Rules>());
        for (std::string& error : reader.errors) report.Fail(std::move(error));
    }

    void RequireKey(const Json& id, const char* table) {
        Require(keys[table].contains(AsText(id)), id,
                Text(AsText(id), " is not in ", table, ".json"));
    }
    void RequireItems(const Json& items, const std::vector<StoredBlueprints>& stacks) {
        for (const Json& item : items.Items()) RequireKey(item, "ITEMS");
        for (const StoredBlueprints& stack : stacks) {
            bool isBlueprint = std::ranges::any_of(Rows("ITEMS"), [&](const Json& item) {
                return item["ID"].Int() == stack.ID && item["$type"].Text() == "ScrollItem";
            });
            Require(
                isBlueprint && stack.Count > 0, items,
                Text(stack.Count, " of ", stack.ID, " needs a blueprint's ID and a count above 0"));
        }
    }

    void CheckLoot() {
        LootRules loot;
        const Json& file = ReadRules("Loot", loot);
        for (const std::array<int, 4>& odds : {loot.CommonCrateOdds, loot.EpicCrateOdds})
            Require(
                std::accumulate(odds.begin(), odds.end(), 0) == 100 && std::ranges::min(odds) >= 0,
                file, "the odds of a crate must add up to 100 %, with none below 0");
        Require(
            loot.SureEpicEvery > 0 && loot.FirstModelWeight > 0 && loot.MostBlueprintsPerStack > 0,
            file, "SureEpicEvery, FirstModelWeight and MostBlueprintsPerStack must be above 0");
        Require(loot.ItemChancePerRun >= 0 && loot.ItemChancePerRun <= 100, file,
                "ItemChancePerRun must be 0 to 100");
        Require(loot.BlueprintStacksPerRun >= 0 && loot.BlueprintStacksPerRun <= SlotCount, file,
                "BlueprintStacksPerRun must be between 0 and the number of slots");
        for (size_t i = 0; i < loot.FirstGifts.size(); ++i)
            RequireItems(file["FirstGifts"].At(i)["Items"], loot.FirstGifts[i].Scrolls);
    }

    void CheckGoods() {
        std::set<std::string> codes;
        const Json* file = Content::Read("backend-rules", "Goods");
        if (!file || (*file)["Goods"].Size() == 0)
            return report.Fail("Goods.json needs at least one entry in Goods");
        for (const Json& row : (*file)["Goods"].Items()) {
            GoodsRow good;
            ReadStrictly(good, row);
            Require(!good.ShortCode.empty() && codes.insert(good.ShortCode).second, row,
                    "ShortCode is missing or not unique");
            Require(std::min({good.Diamonds, good.Coins, good.Energy}) >= 0 &&
                        (good.Diamonds > 0 || good.IsPack()),
                    row, "a product must give diamonds or be a pack, without negative amounts");
            RequireItems(row["Items"], good.Blueprints);
        }
    }

    static bool IsRising(const Json::List& numbers) {
        return std::ranges::adjacent_find(numbers, [](const Json& a, const Json& b) {
                   return a.Int() >= b.Int();
               }) == numbers.end();
    }
    static bool IsMenuReward(Reward reward) {
        return reward == Reward::Coin || reward == Reward::Diamond ||
               reward == Reward::ReviveRune || reward == Reward::Blueprint;
    }
    static bool IsChallengeReward(Reward reward) {
        return reward == Reward::Coin || reward == Reward::Diamond || reward == Reward::Ticket ||
               reward == Reward::ReviveRune || reward == Reward::Blueprint;
    }
    static bool IsGift(Reward reward) {
        return reward == Reward::Coin || reward == Reward::Diamond || reward == Reward::Energy ||
               reward == Reward::Ticket || reward == Reward::Item || reward == Reward::Blueprint ||
               (reward >= Reward::NecklaceBlueprint && reward <= Reward::LegsBlueprint);
    }
    static bool IsStageReward(Reward reward) {
        return reward == Reward::Coin || reward == Reward::Diamond || reward == Reward::Skill ||
               (reward >= Reward::AngelSkill && reward <= Reward::GoodPortal);
    }
    static bool IsQuestClass(const std::string& name) {
        static const std::set<std::string> classes{"CollectDailyGiftQuest",
                                                   "DailyShopQuest",
                                                   "EnemyKillQuest",
                                                   "FuseEquipmentQuest",
                                                   "LuckySpinQuest",
                                                   "OpenCrateQuest",
                                                   "PlayChallengeStagesQuest",
                                                   "PlayEventStagesQuest",
                                                   "PlayNormalStagesQuest",
                                                   "ShopQuest",
                                                   "UpgradeEquipmentQuest",
                                                   "UpgradeTalentQuest",
                                                   "WatchAdQuest",
                                                   "KillGoal",
                                                   "BossKillGoal",
                                                   "EquipmentUpgradeGoal",
                                                   "FuseEquipmentGoal",
                                                   "OpenChestGoal",
                                                   "PlayChallengeGoal",
                                                   "PlayEventGoal",
                                                   "PlayNormalStageGoal",
                                                   "TalentUpgradeGoal",
                                                   "WatchAdGoal",
                                                   "DailyGiftGoal",
                                                   "DailyShopGoal",
                                                   "ShopPurchaseGoal",
                                                   "QuestCoinReward",
                                                   "QuestCrateGemReward",
                                                   "QuestDiamondReward",
                                                   "QuestEnergyReward",
                                                   "QuestTicketCoinReward",
                                                   "QuestXpBlueprintReward",
                                                   "QuestXpReward"};
        return classes.contains(name);
    }

    void CheckUpgrade(const Json& item) {
        int next = item["upgradedItemID"].Int();
        if (next == 0) return;
        for (const Json& other : Rows("ITEMS"))
            if (other["ID"].Int() == next)
                Require(other["_name"] == item["_name"] &&
                            other["itemEquipmentType"] == item["itemEquipmentType"] &&
                            other["_rarity"].Int() == item["_rarity"].Int() + 1,
                        item, "upgradedItemID must be the same item in the next rarity");
    }
    void CheckStats(const Json& item) {
        const Json& stats = item["itemStats"];
        int64_t base = std::ranges::count_if(
            stats.Items(), [](const Json& stat) { return stat["IsBaseStat"].Bool(); });
        Require(base == 1 && stats.At(0)["IsBaseStat"].Bool(), item,
                "the first stat must be the only one with IsBaseStat");
        for (const Json& stat : stats.Items()) {
            auto functions = StatFunctions().find(stat["selClass"].Text());
            Require(functions != StatFunctions().end() &&
                        functions->second.contains(stat["selMethod"].Text()),
                    stat, "unknown stat function");
        }
    }

    ContentReport& report;
    std::map<std::string, std::set<std::string>> keys;  // by table
};

const bool isAdded = Content::AddCheck(CheckTables);

}  // namespace

void CheckTables(ContentReport& report) {
    Checker checker(report);
    checker.CheckStructure();
    checker.CheckReferences();
    checker.CheckChapters();
    checker.CheckMapGifts();
    checker.CheckTemplates();
    checker.CheckFighters();
    checker.CheckItems();
    checker.CheckWheels();
    checker.CheckModes();
    checker.CheckQuests();
    checker.CheckShop();
    checker.CheckRules();
}

void LogMissingScenes() {
    std::set<std::string> missing;
    auto collectMissing = [&](const char* table, const char* field, const char* folder) {
        ForEach(Document(table), field, [&](const Json& name) {
            if (!Content::FindFile(folder, name.Text())) missing.insert(name.Text());
        });
    };
    collectMissing("MapData", "Chapters.Levels.LevelName", "scenes");
    collectMissing("EventParameters", "Events.Levels.LevelName", "scenes");
    collectMissing("DAILYCHALLENGES", "DailyChallenges.LevelSequences.Levels.LevelName", "scenes");
    collectMissing("ITEMS", "ItemsList.prefabLocation", "templates");
    std::string names;
    for (const std::string& name : missing) names += " " + name;
    if (!names.empty()) LogInfo("The tables refer to missing scenes or templates:", names);
}
