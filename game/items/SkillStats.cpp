// Item stats that give the hero a skill, and those that improve one.
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/items/SkillImprovementComponent.h"
#include "game/items/Stats.h"
#include "game/services/LocalizationController.h"
#include "game/skills/BulletSkills.h"
#include "game/skills/CloseCombatSkills.h"
#include "game/skills/PartnerSkills.h"
#include "game/skills/ReturnFire.h"
#include "game/skills/ShockwaveSkills.h"
#include "game/skills/SkillControl.h"
#include "game/skills/StatBoosts.h"
#include "game/skills/WeaponSkills.h"
#include "game/skills/perks/InvincibilityStarPerk.h"
#include "game/skills/perks/OffencePerk.h"

namespace {
struct SkillGift {
    const char *selMethod, *name;
    void (*give)(Item& item, ItemController& wearer);  // null if the skill doesn't exist yet
};

struct SkillImprovement {
    const char *selMethod, *name;
    std::vector<Skills> skills;  // it improves any of these, now or once gained
    // Applies the improvement, or undoes it if `times` is -1. Ignores skills that the wearer lacks.
    void (*improve)(ItemController& wearer, float times);
};
}  // namespace

static std::vector<std::shared_ptr<Skill>> SkillsOf(const ItemController& wearer) {
    auto* control = wearer.object->Get<SkillControl>();
    return control ? control->GetAllSkills() : std::vector<std::shared_ptr<Skill>>();
}

template <Skills Kind>
static void TakeBack(ItemController& wearer, float) {
    for (const std::shared_ptr<Skill>& skill : SkillsOf(wearer))
        if (skill->SkillEnum == Kind) wearer.object->Get<SkillControl>()->RemoveSkill(*skill);
}

template <Skills Kind>
static void Give(Item& item, ItemController& wearer) {
    auto* control = wearer.object->Get<SkillControl>();
    if (!control) return;
    control->AddSkill(Kind);
    item.AddCustomRemoveAction({TakeBack<Kind>, {}});
}

// The first of that class, or null.
template <class Kind>
static Kind* Find(const ItemController& wearer) {
    for (const std::shared_ptr<Skill>& skill : SkillsOf(wearer))
        if (IsExactly<Kind>(*skill)) return static_cast<Kind*>(skill.get());
    return nullptr;
}

// Widens a radius by a fifth, or resets it to the table's value.
template <class Kind, auto Radius>
static void Widen(ItemController& wearer, float times) {
    auto* skill = Find<Kind>(wearer);
    if (!skill) return;
    float& radius = skill->*Radius;
    radius = times > 0
                 ? radius + radius * 0.2f
                 : Skill::Number(skill->ID, &GamesparksData::SkillData::Radius, radius / 1.2f);
}

template <class Boost, auto Chance>
static void RaiseChance(ItemController& wearer, float change) {
    auto* player = wearer.object->Get<Player>();
    if (player && Find<Boost>(wearer)) player->Stats()->*Chance += change;
}

static const SkillGift gifts[] = {
    {"AddSkill_DoubleBarrel", "Double Barrel", Give<Skills::DoubleBarrel>},
    {"AddSkill_Ricochet", "Ricochet", Give<Skills::Ricochet>},
    {"AddSkill_Mulitshot", "Multishot", Give<Skills::BurstMode>},
    {"AddSkill_DiagonalBullet", "Spray and Pray", Give<Skills::SprayAndPray>},
    {"AddSkill_InvincibilityStar", "Force Shield", Give<Skills::ForceField>},
    {"AddSkill_Shield", "Shield", Give<Skills::Shield>},
    {"AddSkill_Dodge", "Dodge", Give<Skills::Dodge>},
    {"AddSkill_Bloodthirst", "Bloodthirst", Give<Skills::Lifesteal>},
    {"AddSkill_6Shields", "6Shields", nullptr},
    {"AddSkill_FireBullet", "FireBullet", Give<Skills::FlameBullet>},
    {"AddSkill_Critical", "Critical", Give<Skills::CriticalHitMajor>},
    {"AddSkill_DamageAura", "DamageAura", nullptr},
    {"AddSkill_SplitHp", "Split HP", nullptr},
    {"AddSkill_LightningCoop", "LightningCoop", Give<Skills::Lightning>},
    {"AddSkill_FocusFire", "Focus Fire", nullptr},
    {"AddSkill_Adrenalin", "Adrenalin", Give<Skills::Adrenaline>},
};

static const SkillImprovement improvements[] = {
    {"ImproveSkill_InvincibilityShield",
     "Force Shield Improve",
     {Skills::ForceField},
     [](ItemController& wearer, float times) {
         auto* field = Find<InvincibilityStarSkill>(wearer);
         if (field && field->Perk) field->Perk->Get<InvincibilityStarPerk>()->ExtendDuration(times);
     }},
    {"ImproveSkill_DiagonalBullet",
     "Spray and Pray Improve",
     {Skills::SprayAndPray},
     [](ItemController& wearer, float times) {
         if (!Find<SprayAndPray>(wearer)) return;
         int& pairs = wearer.object->Get<SkillControl>()->DiagonalBulletCount;
         pairs = std::max(1, pairs + int(times));
     }},
    {"ImproveSkill_Shockwave",
     "Shockwave Improve",
     {Skills::SlowShockwave},
     Widen<FrostShockwave, &FrostShockwave::Radius>},
    {"ImproveSkill_ShockwaveFire",
     "Shockwave Fire Improve",
     {Skills::FlameShockwave},
     Widen<FireShockwaveSkill, &FireShockwaveSkill::Radius>},
    {"ImproveSkill_AllShockwaves",
     "All Shockwaves Improve",
     {Skills::FlameShockwave, Skills::SlowShockwave, Skills::ToxicShockwave},
     [](ItemController& wearer, float times) {
         for (const std::shared_ptr<Skill>& skill : SkillsOf(wearer))
             if (auto* wave = dynamic_cast<Shockwaves*>(skill.get()))
                 wave->ImproveDamagePercentage = times > 0 ? 0.3f : 0;
     }},
    {"ImproveSkill_AllOrbs",
     "All Orbs Improve",
     {Skills::FlameOrbs, Skills::FrostOrbs, Skills::ToxicOrbs},
     [](ItemController& wearer, float times) {
         for (const std::shared_ptr<Skill>& skill : SkillsOf(wearer)) {
             auto* orbs = dynamic_cast<CloseCombatSkill*>(skill.get());
             auto* perk = orbs && orbs->Perk ? orbs->Perk->Get<OffencePerk>() : nullptr;
             if (perk) perk->ImproveDamagePercentage = times > 0 ? 0.3f : 0;
         }
     }},
    {"ImproveSkill_ReturnFire",
     "Return Fire Improve",
     {Skills::ReturnFire},
     [](ItemController& wearer, float times) {
         if (auto* skill = Find<ReturnFire>(wearer)) skill->ImproveDamagePercentage += 0.2f * times;
     }},
    {"ImproveSkill_FireBullet",
     "Fire bullet Improve",
     {Skills::FlameBullet},
     [](ItemController& wearer, float times) {
         if (auto* skill = Find<BlazeSkill>(wearer)) skill->DamageImprovement += int(10 * times);
     }},
    {"ImproveSkill_Critical",
     "Critical boost improve",
     {Skills::CriticalHitMajor, Skills::CriticalHitMinor},
     [](ItemController& wearer, float times) {
         for (const std::shared_ptr<Skill>& skill : SkillsOf(wearer))
             if (auto* boost = dynamic_cast<CriticalBoost*>(skill.get()); boost && times > 0)
                 boost->ImproveStat(0.3f);
     }},
    {"ImproveSkill_Headshot",
     "Headshot Improve",
     {Skills::Headshot},
     [](ItemController& wearer, float times) {
         RaiseChance<HeadshotBoost, &PlayerParameters::HeadshotChance>(
             wearer, Parameters::HeadshotChanceIncrease * times);
     }},
    {"ImproveSkill_Slow", "Slow Improve", {}, nullptr},
    {"ImproveSkill_Bloodthirst",
     "Bloodthirst Improve",
     {Skills::Lifesteal},
     [](ItemController& wearer, float times) {
         RaiseChance<Lifesteal, &PlayerParameters::BloodthirstPercentage>(
             wearer, Parameters::BloodthirstHealPercentage * times);
     }},
    {"ImproveSkill_RadioWaves", "Radio Waves Improve", {}, nullptr},
    {"ImproveSkill_Adrenaline",
     "Adrenaline Improve",
     {Skills::Adrenaline},
     Widen<Adrenaline, &Adrenaline::DistanceForActivation>},
    {"ImproveSkill_HealingSteps", "Healing Steps Improve", {}, nullptr},
    {"ImproveSkill_KillingSteps",
     "Killing Steps Improve",
     {Skills::BlastSteps},
     [](ItemController& wearer, float times) {
         if (auto* steps = Find<BlastStepsSkill>(wearer)) steps->ImproveLifetime(0.2f * times);
     }},
};

static void Keep(const ItemStatStruct& line, const SkillImprovement& improvement, Item& item,
                 ItemController& wearer) {
    auto& kept = wearer.GetOrAdd<SkillImprovementComponent>().skillImprovements;
    for (Skills skill : improvement.skills)
        kept[skill].push_back({line, {improvement.improve, -1.0f}});
    item.AddCustomRemoveAction({[](ItemController& wearer, float) {
                                    wearer.GetOrAdd<SkillImprovementComponent>().ResetComponent();
                                },
                                {}});
}

static void Describe(ItemStatStruct& line, const char* name) {
    line.name = name;
    line.desc = LocalizationController::GetSingleText(Text("Stats_", name));
}

static std::vector<StatMethod> SkillMethods() {
    std::vector<StatMethod> methods;
    for (const SkillGift& gift : gifts)
        methods.push_back(
            {"SkillStat", gift.selMethod,
             [&gift](ItemStatStruct& line, Item* item, ItemController* wearer, bool execute) {
                 Describe(line, gift.name);
                 if (!execute) return;
                 if (!gift.give) return LogError(gift.selMethod, ": Not implemented");
                 gift.give(*item, *wearer);
             }});
    for (const SkillImprovement& better : improvements)
        methods.push_back(
            {"SkillStat", better.selMethod,
             [&better](ItemStatStruct& line, Item* item, ItemController* wearer, bool execute) {
                 Describe(line, better.name);
                 if (!execute) return;
                 if (!better.improve) return LogError(better.selMethod, ": Not implemented");
                 better.improve(*wearer, 1);
                 if (item) Keep(line, better, *item, *wearer);
             }});
    return methods;
}
static const StatMethods areSkillsRegistered(SkillMethods());
