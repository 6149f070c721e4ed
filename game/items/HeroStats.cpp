// Item stats that change the hero's parameters and resistances.
#include <algorithm>
#include <cstdio>

#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/ResistancesFromAttacksComponent.h"
#include "game/items/ItemController.h"
#include "game/items/Stats.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/CoopStatsController.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/LocalizationController.h"

namespace {
struct Use {
    const ItemStatStruct& line;
    Item& item;
    ItemController& wearer;
    PlayerParameters& hero;
    float value;  // at the item's level
};

struct HeroStat {
    const char *selClass, *selMethod, *name;
    std::string (*number)(const ItemStatStruct& line, float value);
    const char *before, *after;  // around the number, which follows the text
    void (*apply)(const Use& use);
    const char* textKey = nullptr;  // if it isn't "Stats_" followed by the name
};
}  // namespace

// Formats for the displayed number.
static std::string Whole(const ItemStatStruct&, float value) {
    return Text(TruncateToInt(value));
}
static std::string Rounded(const ItemStatStruct&, float value) {
    return Text(RoundToInt(value));
}
static std::string Decimal(const ItemStatStruct&, float value) {
    return Text(value);
}
static std::string FirstLevel(const ItemStatStruct& line, float) {
    return Text(line.val);
}
static std::string TwoDecimals(const ItemStatStruct&, float value) {
    char text[64];
    std::snprintf(text, sizeof text, "%.2f", value);
    return text;
}

static void SetAttackSpeed(const Use& use, float speed) {
    use.hero.AttackSpeed = speed;
    if (auto* player = use.hero.object->Get<Player>()) player->UpdateAttackSpeed();
}

static void AddDamagePercentage(const Use& use, float percentage) {
    use.hero.CurrentDamage += RoundToInt(percentage * float(use.hero.CurrentDamage) / 100);
}

static void AddHealth(const Use& use, int amount) {
    use.hero.CurrentHP = use.hero.MaxHealth += amount;
}

template <DamageType Type>
static void Resist(const Use& use) {
    use.wearer.GetOrAdd<ResistancesFromAttacksComponent>().Resistances[Type] +=
        float(TruncateToInt(use.value));
    use.item.AddCustomRemoveAction(
        {[](ItemController& wearer, float) {
             wearer.GetOrAdd<ResistancesFromAttacksComponent>().Resistances.clear();
         },
         {}});
}

static bool IsMultiplayerRun() {
    return GameManagerForMultiplayer::Instance && GameSettings::GameState == GameState::Multiplayer;
}
static bool HasPartner() {
    return IsMultiplayerRun() || BotPartner::Instance;
}

template <class Amount>
static void NotifyPartner(const ItemController& wearer, const char* call, Amount amount, bool add) {
    if (IsMultiplayerRun() && wearer.CoopStatsController)
        PhotonNetworkExtension::RPC(call, RpcTarget::Others, {amount, add},
                                    wearer.CoopStatsController->photonView);
}

// Gives the partner's hero the same bonus, until the item is taken off.
template <const auto& Call, class Amount>
static void Share(const Use& use, Amount amount) {
    NotifyPartner(use.wearer, Call, amount, true);
    use.item.AddCustomRemoveAction({[](ItemController& wearer, float given) {
                                        NotifyPartner(wearer, Call, Amount(given), false);
                                    },
                                    float(amount)});
}
static constexpr char damageCall[] = "IncreasePlayerDamageByPercentage";
static constexpr char attackSpeedCall[] = "IncreasePlayerAttackSpeedByPercentage";
static constexpr char meleeCall[] = "IncreaseMeleeResistanceCoop";
static constexpr char rangedCall[] = "IncreaseRangedResistanceCoop";

template <DamageType Type, const auto& Call>
static void ResistTogether(const Use& use) {
    if (!HasPartner()) return;
    Resist<Type>(use);
    Share<Call>(use, TruncateToInt(use.value));
}

static const HeroStat heroStats[] = {
    {"AttackSpeed", "IncreaseStat", "Increase Attack Speed", Whole, " ", "",
     [](const Use& use) {
         SetAttackSpeed(use, use.hero.AttackSpeed + float(TruncateToInt(use.value)));
     }},
    {"AttackSpeed", "ReduceStat", "Reduce Attack Speed", Whole, " ", "",
     [](const Use& use) {
         SetAttackSpeed(use, use.hero.AttackSpeed - float(TruncateToInt(use.value)));
     }},
    {"AttackSpeed", "IncreaseStatByPercentage", "Increase Attack Speed", Whole, " ", "%",
     [](const Use& use) { SetAttackSpeed(use, use.hero.AttackSpeed * (1 + use.value / 100)); }},
    {"AttackSpeed", "ReduceStatByPercentage", "Reduce Attack Speed", Whole, " ", "%",
     [](const Use& use) { SetAttackSpeed(use, use.hero.AttackSpeed * (1 - use.value / 100)); }},
    {"AttackSpeed", "IncreaseStatByPercentageCoop", "Increase AttackSpeed Coop", Whole, " ", "%",
     [](const Use& use) {
         if (!HasPartner()) return;
         SetAttackSpeed(use, use.hero.AttackSpeed * (1 + use.value / 100));
         Share<attackSpeedCall>(use, use.value);
     }},
    {"CoinsStat", "IncreaseCoinsGatheredFromEnemies", "Increase Gold", Whole, " ", "%",
     [](const Use& use) { use.hero.CoinEnemyValueBoost += TruncateToInt(use.value); },
     "Stats_Increase golds"},
    {"CriticalChanceStat", "IncreaseStatPercentageBy", "Increase Critical Chance", FirstLevel, " ",
     "%",
     [](const Use& use) {
         use.hero.CriticalChance = Clamp01(use.hero.CriticalChance + use.value / 100);
     }},
    {"CriticalChanceStat", "ReduceStatPercentageBy", "Reduce Critical Chance", FirstLevel, " ", "%",
     [](const Use& use) {
         use.hero.CriticalChance =
             Clamp01(use.hero.CriticalChance - float(TruncateToInt(use.value)) / 100);
     }},
    {"CriticalDamageStat", "IncreaseStatPercentageBy", "Increase Critical Damage", Whole, " ", "%",
     [](const Use& use) { use.hero.CriticalDamagePercentage += use.value / 100; }},
    {"CriticalDamageStat", "ReduceStatPercentageBy", "Reduce Critical Damage", Whole, "", "%",
     [](const Use& use) {
         float& extra = use.hero.CriticalDamagePercentage;
         extra = std::max(0.0f, extra - use.value / 100);
     }},
    {"DamageStat", "IncreaseStat", "Increase Damage", Rounded, " ", "",
     [](const Use& use) { use.hero.CurrentDamage += RoundToInt(use.value); }},
    {"DamageStat", "IncreaseStatByPercentage", "Increase Damage", Rounded, " ", "%",
     [](const Use& use) { AddDamagePercentage(use, use.value); }},
    {"DamageStat", "ReduceStatByPercentage", "Reduce Damage", Rounded, " ", "%",
     [](const Use& use) { AddDamagePercentage(use, -use.value); }},
    {"DamageStat", "IncreaseStatByPercentageCoop", "Increase Damage Coop", Rounded, "", "%",
     [](const Use& use) {
         AddDamagePercentage(use, use.value);
         // The partner only gets the bonus of the item's first level.
         Share<damageCall>(use, std::clamp(EnhanceEquipmentCalculation(use.line), 1.0f, 100.0f));
     }},
    {"DodgeStat", "IncreasePercentage", "Increase Dodge", Whole, " ", "%",
     [](const Use& use) {
         float& chance = use.hero.DodgeChance;
         chance = std::clamp(chance + use.value / 100, 0.0f, use.hero.MaxDodgeChance);
     }},
    {"DropStat", "IncreaseScrollAndItemDropChance", "Increase drop chance", TwoDecimals, " ", "%",
     [](const Use& use) { use.hero.DropChanceIncreasePercentage = use.value; }},
    {"ExperienceStat", "IncreaseXPReceivedFromEnemies", "Increase Experience", Whole, " ", "%",
     [](const Use& use) { use.hero.SmartBoostPercentage += use.value / 100; }},
    {"HealthStat", "IncreaseStat", "Increase Max Health", Whole, " ", "",
     [](const Use& use) { AddHealth(use, TruncateToInt(use.value)); }},
    {"HealthStat", "IncreaseStatByPercentage", "Max Health", Whole, " ", "%",
     [](const Use& use) {
         AddHealth(use, TruncateToInt(use.value * float(use.hero.MaxHealth) / 100));
     }},
    {"HealthStat", "IncreaseMedKitHealing", "Increase MedKit Healing", Whole, " ", "%",
     [](const Use& use) {
         use.hero.StrongHeartPercentage += float(TruncateToInt(use.value)) / 100;
     }},
    {"KnockbackStat", "IncreaseKnockbackByValue", "Increase Knockback", Decimal, " ", "",
     [](const Use& use) { use.hero.KnockbackTime += use.value; }},
    {"MovementStat", "IncreaseMovementStat", "Increase Movement Speed", Whole, " ", "%",
     [](const Use& use) { use.hero.MovementSpeed *= 1 + use.value / 100; }},

    {"ResistanceFromAttacks", "ReduceRangedDamage", "Ranged Resistance", Whole, " ", "%",
     Resist<DamageType::RANGED>},
    // Melee enemies do their damage by contact, and attacks that slow are ice attacks.
    {"ResistanceFromAttacks", "ReduceMeleeDamage", "Melee Resistance", Whole, " ", "%",
     Resist<DamageType::COLLISION>},
    {"ResistanceFromAttacks", "ReduceSlowDamage", "Slow Resistance", Whole, " ", "%",
     Resist<DamageType::ICE>},
    {"ResistanceFromAttacks", "ReduceFireDamage", "Fire Resistance", Whole, " ", "%",
     Resist<DamageType::FIRE>},
    {"ResistanceFromAttacks", "ReducePoisonDamage", "Poison Resistance", Whole, " ", "%",
     Resist<DamageType::POISON>},
    {"ResistanceFromAttacks", "ReduceIceDamage", "Ice Resistance", Whole, "", "%",
     Resist<DamageType::ICE>},
    {"ResistanceFromAttacks", "ReduceObstaclesDamage", "Obstacle Resistance", Whole, " ", "%",
     Resist<DamageType::OBSTACLES>},
    {"ResistanceFromAttacks", "ReduceCollisionDamage", "Collision Resistance", Whole, " ", "%",
     Resist<DamageType::COLLISION>},
    {"ResistanceFromAttacks", "ReduceCriticalDamage", "Critical Resistance", Whole, " ", "%",
     Resist<DamageType::CRITICAL>},
    {"ResistanceFromAttacks", "ReduceMeleeDamageCOOP", "Melee Resistance Coop", Whole, " ", "%",
     ResistTogether<DamageType::MELEE, meleeCall>},
    {"ResistanceFromAttacks", "ReduceRangedDamageCOOP", "Ranged Resistance Coop", Whole, " ", "%",
     ResistTogether<DamageType::RANGED, rangedCall>},
};

static void Run(const HeroStat& stat, ItemStatStruct& line, Item& item, ItemController* wearer) {
    float value = EnhanceEquipmentCalculation(line) +
                  line.increaseValue * float(std::max(0, item.itemLevel - 1));
    line.name = stat.name;
    std::string key = stat.textKey ? stat.textKey : Text("Stats_", stat.name);
    line.number = stat.number(line, value);
    line.desc =
        Text(LocalizationController::GetSingleText(key), stat.before, line.number, stat.after);
    auto* hero = wearer ? wearer->object->Get<PlayerParameters>() : nullptr;
    if (hero) stat.apply({line, item, *wearer, *hero, value});
}

static std::vector<StatMethod> Methods() {
    std::vector<StatMethod> methods;
    for (const HeroStat& stat : heroStats)
        methods.push_back(
            {stat.selClass, stat.selMethod,
             [&stat](ItemStatStruct& line, Item* item, ItemController* wearer, bool execute) {
                 Run(stat, line, *item, execute ? wearer : nullptr);
             }});
    return methods;
}
static const StatMethods registered(Methods());
