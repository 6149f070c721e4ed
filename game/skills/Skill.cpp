#include "game/skills/Skill.h"

#include "engine/Content.h"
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

float Skill::Number(int id, float GamesparksData::SkillData::*field, float fallback) {
    const GamesparksData::SkillData* record = Record(id);
    return record ? record->*field : fallback;
}

static std::map<Skills, SkillKind>& Kinds() {
    static std::map<Skills, SkillKind> all;
    return all;
}

const std::map<Skills, SkillKind>& SkillKind::All() {
    return Kinds();
}

const SkillKind* SkillKind::Of(Skills value) {
    auto found = Kinds().find(value);
    return found != Kinds().end() ? &found->second : nullptr;
}

bool SkillKind::Add(Skills value, std::string_view text, SkillKind kind) {
    text.remove_prefix(text.rfind(':') + 1);  // turns "Skills::Heal" into "Heal"
    AddEnum(TypeName<Skills>(), text, {int64_t(value)});
    auto [first, isNew] = Kinds().try_emplace(value, kind);
    return isNew || Content::AddCheck([=, other = first->second.name](ContentReport& report) {
               report.Fail(
                   Text("the skills ", other, " and ", text, " have the same value ", int(value)));
           });
}

Skill::Skill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : ID(id), SkillEnum(skillEnum), OneTimeSkill(oneTimeSkill) {
    if (const GamesparksData::SkillParameters* row = FindRow(id)) {
        Name = row->Name;
        Description = row->Description;
    }
    const SkillKind* kind = SkillKind::Of(skillEnum);
    if (!Name.empty() || !kind) return;
    Name = kind->name;
    Description = kind->description;
}

void WeaponSkill::ReduceDamageAndAttackSpeed() {
    PlayerParameters& stats = *Owner->Stats();
    stats.CurrentDamage -=
        TruncateToInt(DamageReductionPercentage / 100 * float(stats.CurrentDamage));
    stats.GainAttackSpeed(-AttackSpeedReductionPercentage / 100);
    Owner->UpdateAttackSpeed();
}
