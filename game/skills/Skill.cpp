#include "game/skills/Skill.h"

#include "engine/Describe.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"

DESCRIBE(Skill, void)
DESCRIBE(WeaponSkill, Skill)
DESCRIBE(BulletSkill, Skill)
DESCRIBE(BulletType, BulletSkill)
DESCRIBE(BulletBehaviour, BulletSkill)
DESCRIBE(BoostSkill, Skill)
DESCRIBE(CloseCombatSkill, Skill)
DESCRIBE(EnemyDeathSkill, Skill)
DESCRIBE(ActivatedOnHit, Skill)
DESCRIBE(ActivatedOnDistance, Skill)

static const GamesparksData::SkillParameters* FindRow(int id) {
    if (!IsSignedIn()) return nullptr;
    auto found = GamesparksData::SkillDataGS.find(id);
    return found != GamesparksData::SkillDataGS.end() ? &found->second : nullptr;
}

const GamesparksData::SkillData* Skill::Record(int id) {
    const GamesparksData::SkillParameters* row = FindRow(id);
    return row ? &row->SkillData : nullptr;
}

float Skill::Number(int id, float GamesparksData::SkillData::*number, float otherwise) {
    const GamesparksData::SkillData* record = Record(id);
    return record ? record->*number : otherwise;
}

// What a skill is called where the backend's table says nothing.
static void Describe(Skill& skill) {
    using enum Skills;
    static constexpr struct {
        Skills value;
        const char *name, *description;
    } all[] = {
        {Shield, "Shield", "Shield that circles around you"},
        {ForceField, "Force Field", "Makes you invincible for a short period of time"},
        {Heal, "Heal", "Restores health now"},
        {FlameBullet, "Flame Bullets", "Your bullets set enemies on fire"},
        {Ricochet, "Ricochet", "Your bullets bounce between enemies"},
        {BouncyWall, "Bouncy Wall", "Your bullets bounce of walls"},
        {BurstMode, "Burst Mode", "Your weapon shoots more bullets"},
        {DoubleBarrel, "Double Barrel", "Your weapon shoots 2 bullets at once"},
        {SprayAndPray, "Spray and Pray", "Your weapon shoots diagonal bullets left and right"},
        {WeaponPowerMajor, "Weapon Power", "Your weapon is now stronger"},
        {WeaponPowerMinor, "Weapon Power Jr", "Your weapon shoots slightly faster"},
        {MaxHP, "Max HP", "Your HP is Increased"},
        {Lifesteal, "Lifesteal", "Chance to kill an enemy instantly"},
        {CriticalHitMajor, "Critical Hit", "Your critical chance and damage increased"},
        {CriticalHitMinor, "Critical Boost Jr",
         "Your critical change and damage slightly increased"},
        {Headshot, "Headshot", "Chance to defeat enemy instantly!"},
        {RateOfFireMajor, "Rate of Fire", "Your weapon shoots faster"},
        {RateOfFireMinor, "Rate of Fire Jr", "Your weapon shoots slightly faster!"},
        {FrostBullet, "Frost", "Your bullets slow down enemies"},
        {FlameShockwave, "Fire Shockwave", "Deal fire damage to nearby enemies from time to time!"},
        {SlowShockwave, "Frost Shockwave",
         "Deal freeze damage to nearby enemies from time to time!"},
        {Dodge, "Dodge", "Your dodge rate increases"},
        {Adrenaline, "Adrenaline", "You shoot faster when closer with your partner!"},
        {Lightning, "Lightning", "You spawn lightning between you and your friend"},
        {BlastSteps, "Blast Steps", "You leave mines behind you that damages enemies"},
        {ReturnFire, "Return fire", "Deal damage to enemy that damaged you"},
        {ToxicBullet, "Toxic Bullets", "Your bullets poison enemies"},
        {ToxicOrbs, "Toxic Orb", "Toxic orbs that circle around you"},
        {ToxicShockwave, "Toxic Shockwave",
         "Deal toxic damage to nearby enemies from time to time!"},
        {FlameOrbs, "Flame Orb", "Flaming orbs that circle around you"},
        {FrostOrbs, "Frost Orb", "Frosty orb that circles around you"},
    };
    for (auto& words : all) {
        if (words.value != skill.SkillEnum) continue;
        skill.Name = words.name;
        skill.Description = words.description;
    }
}

Skill::Skill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : ID(id), SkillEnum(skillEnum), OneTimeSkill(oneTimeSkill) {
    if (const GamesparksData::SkillParameters* row = FindRow(id)) {
        Name = row->Name;
        Description = row->Description;
    }
    if (Name.empty()) Describe(*this);
}

void WeaponSkill::ReduceDamageAndAttackSpeed() {
    PlayerParameters& stats = *Owner->Stats();
    stats.CurrentDamage -= CutToInt(DamageReductionPercentage / 100 * float(stats.CurrentDamage));
    stats.GainAttackSpeed(-AttackSpeedReductionPercentage / 100);
    Owner->UpdateAttackSpeed();
}
