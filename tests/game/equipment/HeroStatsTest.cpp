// What each item stat does to its wearer, and how it is described.
#include <doctest/doctest.h>

#include "engine/SceneObject.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/ResistancesFromAttacksComponent.h"
#include "game/items/ItemManager.h"
#include "game/items/PlayerItemController.h"
#include "game/items/Stats.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/CoopStatsController.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/skills/Talents.h"
#include "tests/game/backend/TestSession.h"
#include "tests/game/multiplayer/SharedRun.h"

namespace {
struct Fitting : TestSession {
    SceneObject* object;
    PlayerParameters* hero;
    ItemController* wearer;
    std::map<DamageType, float>* resistances;

    Fitting() {
        REQUIRE(ReachMenu());
        object = Scenes::NewObject("Hero");
        hero = object->Add<PlayerParameters>();
        resistances = &object->Add<ResistancesFromAttacksComponent>()->Resistances;
        wearer = object->Add<ItemController>();
        hero->AttackSpeed = 2;
        hero->MovementSpeed = 4;
        hero->CurrentDamage = 110;
        hero->MaxHealth = 250;
        hero->CurrentHP = 70;
        hero->CriticalChance = 0.2f;
        hero->CriticalDamagePercentage = 0.5f;
        hero->DodgeChance = 0.1f;
        hero->MaxDodgeChance = 0.2f;
        hero->DropChanceIncreasePercentage = 1;  // replaced by an item's own value
        AdvanceFrame();
    }
};

struct Line {
    const char *selClass, *selMethod;
    float val;
    const char* shown;  // the end of the text
    float (*readValue)(const Fitting& fitting);
    double wornValue;
};
}  // namespace

template <auto Field>
static float Of(const Fitting& fitting) {
    return float(fitting.hero->*Field);
}
template <DamageType Type>
static float Against(const Fitting& fitting) {
    auto found = fitting.resistances->find(Type);
    return found == fitting.resistances->end() ? 0 : found->second;
}

TEST_CASE("An item stat changes the right value, has a description, and ends when taken off") {
    using P = PlayerParameters;
    using enum DamageType;
    Fitting fitting;
    const char* resist = "ResistanceFromAttacks";
    // The item has level 3, and each level adds 1.
    const Line lines[] = {
        {"AttackSpeed", "IncreaseStat", 1.5f, "+ 3", Of<&P::AttackSpeed>, 5},
        {"AttackSpeed", "ReduceStat", -0.5f, "- 1", Of<&P::AttackSpeed>, 1},
        {"AttackSpeed", "IncreaseStatByPercentage", 10.5f, "+ 12%", Of<&P::AttackSpeed>, 2.25},
        {"AttackSpeed", "ReduceStatByPercentage", 10.5f, "- 12%", Of<&P::AttackSpeed>, 1.75},
        {"AttackSpeed", "IncreaseStatByPercentageCoop", 10, "+ 12%", Of<&P::AttackSpeed>, 2},
        {"CoinsStat", "IncreaseCoinsGatheredFromEnemies", 10.5f, "+ 12%",
         Of<&P::CoinEnemyValueBoost>, 12},
        {"CriticalChanceStat", "IncreaseStatPercentageBy", 10.5f, "+ 10.5%", Of<&P::CriticalChance>,
         0.325},
        {"CriticalChanceStat", "IncreaseStatPercentageBy", 90, "+ 90%", Of<&P::CriticalChance>, 1},
        {"CriticalChanceStat", "ReduceStatPercentageBy", 10.5f, "- 10.5%", Of<&P::CriticalChance>,
         0.08},
        {"CriticalDamageStat", "IncreaseStatPercentageBy", 10.5f, "+ 12%",
         Of<&P::CriticalDamagePercentage>, 0.625},
        {"CriticalDamageStat", "ReduceStatPercentageBy", 60, "- 62%",
         Of<&P::CriticalDamagePercentage>, 0},
        {"DamageStat", "IncreaseStat", 11.5f, "+ 14", Of<&P::CurrentDamage>, 124},
        {"DamageStat", "IncreaseStatByPercentage", 10.5f, "+ 12%", Of<&P::CurrentDamage>, 124},
        {"DamageStat", "ReduceStatByPercentage", 10.5f, "- 12%", Of<&P::CurrentDamage>, 96},
        {"DamageStat", "IncreaseStatByPercentageCoop", 8, "+ 10%", Of<&P::CurrentDamage>, 121},
        {"DodgeStat", "IncreasePercentage", 3, "+ 5%", Of<&P::DodgeChance>, 0.15},
        {"DodgeStat", "IncreasePercentage", 30, "+ 32%", Of<&P::DodgeChance>, 0.2},
        {"DropStat", "IncreaseScrollAndItemDropChance", 3.5f, "+ 5.50%",
         Of<&P::DropChanceIncreasePercentage>, 5.5},
        {"ExperienceStat", "IncreaseXPReceivedFromEnemies", 8, "+ 10%",
         Of<&P::SmartBoostPercentage>, 0.1},
        {"HealthStat", "IncreaseStat", 40.5f, "+ 42", Of<&P::MaxHealth>, 292},
        {"HealthStat", "IncreaseStat", 40.5f, "+ 42", Of<&P::CurrentHP>, 292},
        {"HealthStat", "IncreaseStatByPercentage", 9, "+ 11%", Of<&P::MaxHealth>, 277},
        {"HealthStat", "IncreaseMedKitHealing", 8.5f, "+ 10%", Of<&P::StrongHeartPercentage>, 0.1},
        {"KnockbackStat", "IncreaseKnockbackByValue", 0.5f, "+ 2.5", Of<&P::KnockbackTime>, 2.5},
        {"MovementStat", "IncreaseMovementStat", 8, "+ 10%", Of<&P::MovementSpeed>, 4.4},
        {resist, "ReduceRangedDamage", 8.5f, "e 10%", Against<RANGED>, 10},
        {resist, "ReduceMeleeDamage", 8, "e 10%", Against<COLLISION>, 10},
        {resist, "ReduceFireDamage", 8, "e 10%", Against<FIRE>, 10},
        {resist, "ReducePoisonDamage", 8, "e 10%", Against<POISON>, 10},
        {resist, "ReduceIceDamage", 8, "e 10%", Against<ICE>, 10},
        {resist, "ReduceObstaclesDamage", 8, "e 10%", Against<OBSTACLES>, 10},
        {resist, "ReduceSlowDamage", 8, "e 10%", Against<ICE>, 10},
        {resist, "ReduceCollisionDamage", 8, "e 10%", Against<COLLISION>, 10},
        {resist, "ReduceCriticalDamage", 8, "e 10%", Against<CRITICAL>, 10},
        {resist, "ReduceMeleeDamageCOOP", 8, ") 10%", Against<MELEE>, 0},
        {resist, "ReduceRangedDamageCOOP", 8, ") 10%", Against<RANGED>, 0},
    };
    for (const Line& line : lines) {
        CAPTURE(line.selClass);
        CAPTURE(line.selMethod);
        float before = line.readValue(fitting);
        auto item = std::make_shared<EquipableItem>();
        item->itemLevel = 3;
        item->itemStats = {{.val = line.val,
                            .increaseValue = 1,
                            .selClass = line.selClass,
                            .selMethod = line.selMethod}};
        item->InitStatInfos();
        CHECK(line.readValue(fitting) == before);
        CHECK(item->itemStats[0].desc.ends_with(line.shown));
        fitting.wearer->EquipItem(item);
        CHECK(line.readValue(fitting) == doctest::Approx(line.wornValue));
        fitting.wearer->UnequipItem(item);
        CHECK(line.readValue(fitting) == before);
    }
}

TEST_CASE("Resistances of two items add up, and stay right when one is taken off") {
    Fitting fitting;
    auto make = [](ItemEquipmentType slot) {
        auto item = std::make_shared<EquipableItem>();
        item->itemEquipmentType = slot;
        item->itemStats = {{.val = 10,
                            .increaseValue = 5,
                            .selClass = "ResistanceFromAttacks",
                            .selMethod = "ReduceFireDamage"}};
        return item;
    };
    auto cap = make(ItemEquipmentType::HEAD), boots = make(ItemEquipmentType::LEGS);
    fitting.wearer->EquipItem(cap);
    fitting.wearer->EquipItem(boots);
    CHECK(Against<DamageType::FIRE>(fitting) == 20);
    fitting.wearer->UnequipItem(cap);
    CHECK(Against<DamageType::FIRE>(fitting) == 10);
}

TEST_CASE("The equipment talent raises an item's main value and no other") {
    Fitting fitting;
    auto& talents = GamesparksData::PlayerData.AcquiredTalents;
    talents = {{{}, 7, Talents::EnhanceEquipment, 2}};
    float percent = EnhanceEquipmentTalent().GetIncreaseValue();
    REQUIRE(percent > 0);
    ItemStatStruct stat{.val = 100, .IsBaseStat = true};
    CHECK(EnhanceEquipmentCalculation(stat) == doctest::Approx(100 + percent));
    stat.IsBaseStat = false;
    CHECK(EnhanceEquipmentCalculation(stat) == 100);
}

TEST_CASE("A bot partner is enough for co-op stats to take effect") {
    Fitting fitting;
    struct Bot : BotPartner {
        void Move() override {}
        void Attack() override {}
    };
    SceneObject* bot = Scenes::NewObject("Bot");
    bot->SetActive(false);
    BotPartner::Instance = bot->Add<Bot>();
    auto item = std::make_shared<EquipableItem>();
    item->itemStats = {
        {.val = 10, .selClass = "AttackSpeed", .selMethod = "IncreaseStatByPercentageCoop"},
        {.val = 10, .selClass = "ResistanceFromAttacks", .selMethod = "ReduceMeleeDamageCOOP"}};
    fitting.wearer->EquipItem(item);
    CHECK(fitting.hero->AttackSpeed == doctest::Approx(2.2));
    CHECK(Against<DamageType::MELEE>(fitting) == 10);
}

TEST_CASE(
    "Stats that strengthen both players are sent to the partner, and withdrawn with the item") {
    struct {
        const char *selClass, *selMethod, *call, *amount;
    } const lines[] = {
        {"DamageStat", "IncreaseStatByPercentageCoop", "IncreasePlayerDamageByPercentage", "f10"},
        {"AttackSpeed", "IncreaseStatByPercentageCoop", "IncreasePlayerAttackSpeedByPercentage",
         "f20"},
        {"ResistanceFromAttacks", "ReduceMeleeDamageCOOP", "IncreaseMeleeResistanceCoop", "20"},
        {"ResistanceFromAttacks", "ReduceRangedDamageCOOP", "IncreaseRangedResistanceCoop", "20"},
    };
    for (auto& line : lines) {
        CAPTURE(line.call);
        SharedRun run;
        run.FinishLoading();
        GamesparksAuthenticationManager::GamesparksInitialized = true;
        run.NewView(5)->object->Add<GameManagerForMultiplayer>();
        SceneObject* hero = run.NewView(7)->object;
        hero->Add<PlayerParameters>();
        hero->Add<CoopStatsController>();
        auto* wearer = hero->Add<ItemController>();
        AdvanceFrame();
        auto item = std::make_shared<EquipableItem>();
        item->itemLevel = 3;
        item->itemStats = {{.val = 10,
                            .increaseValue = 5,
                            .selClass = line.selClass,
                            .selMethod = line.selMethod}};
        auto hasSent = [&](const char* addFlag) {
            run.Run();
            std::string sent;
            for (const std::string& message : run.TakePartnerMessages())
                if (message.find("Increase") != message.npos) sent += message;
            return sent ==
                   Text("event 200 from 1: [7 \"", line.call, "\" [", line.amount, addFlag, "] ]");
        };
        wearer->EquipItem(item);
        CHECK(hasSent(" yes "));
        wearer->UnequipItem(item);
        CHECK(hasSent(" no "));
    }
}

TEST_CASE("A hero with items in all six slots starts with the values from the catalogue") {
    TestSession session;
    REQUIRE(session.ReachMenu());
    auto& player = GamesparksData::PlayerData;
    player.Inventory.clear();
    player.Loadout.clear();
    for (int slot = 0; slot < 6; ++slot) {
        std::string id = Text("worn", slot);
        player.Inventory.push_back({110 + 100 * slot, id, 3, ItemEquipmentType(slot)});
        player.Loadout.push_back(id);
    }
    REQUIRE(ItemManager::Instance->GetSavedItems());
    SceneObject* object = Scenes::NewObject("Hero");
    auto* hero = object->Add<PlayerParameters>();
    hero->MaxHealth = hero->CurrentDamage = 100;
    hero->AttackSpeed = hero->MovementSpeed = 1;
    hero->CriticalDamagePercentage = 0.5f;
    object->Add<PlayerItemController>();
    AdvanceFrame();
    CHECK(hero->MaxHealth == 100 + 54 + 80);
    CHECK(hero->CurrentHP == hero->MaxHealth);
    CHECK(hero->CurrentDamage == 128);
    CHECK(hero->AttackSpeed == doctest::Approx(1.05));
    CHECK(hero->MovementSpeed == doctest::Approx(1.05));
    CHECK(hero->CriticalDamagePercentage == doctest::Approx(0.86));
}
