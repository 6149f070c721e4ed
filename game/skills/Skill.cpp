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
    if (!GamesparksAuthenticationManager::GamesparksInitialized) return nullptr;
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

Skill::Skill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : ID(id), SkillEnum(skillEnum), OneTimeSkill(oneTimeSkill) {
    if (const GamesparksData::SkillParameters* row = FindRow(id)) {
        Name = row->Name;
        Description = row->Description;
    }
}

void Skill::Describe(const char* name, const char* description) {
    if (!Name.empty()) return;
    Name = name;
    Description = description;
}

void WeaponSkill::ReduceDamageAndAttackSpeed() {
    PlayerParameters& stats = *Owner->Stats();
    stats.CurrentDamage -= CutToInt(DamageReductionPercentage / 100 * float(stats.CurrentDamage));
    stats.GainAttackSpeed(-AttackSpeedReductionPercentage / 100);
    Owner->UpdateAttackSpeed();
}
