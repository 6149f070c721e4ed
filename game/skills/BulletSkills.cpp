#include "game/skills/BulletSkills.h"

#include "engine/SceneObject.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/ParticleManager.h"
#include "game/skills/NewBullet.h"

DESCRIBE(BasicSkill, BulletType)
DESCRIBE(BlazeSkill, BulletType)
DESCRIBE(PoisonSkill, BulletType)
DESCRIBE(SlowSkill, BulletType)
DESCRIBE(RicochetSkill, BulletBehaviour)
DESCRIBE(BouncyWallSkill, BulletBehaviour)

// Of the local hero, whoever fires.
static const CharacterParameters& HeroStats() {
    return *Player::Instance->CharacterParameters;
}

std::shared_ptr<Damage> BasicSkill::GetDamage() {
    return std::make_shared<RangedDamage>(HeroStats().CurrentDamage, Player::Instance);
}

BlazeSkill::BlazeSkill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BulletType(id, skillEnum, oneTimeSkill) {
    const GamesparksData::SkillData* record = Record(id);
    _tickInterval = record ? record->TickInterval : 0.25f;
    _duration = record ? record->Duration : 2;
    Describe("Flame Bullets", "Your bullets set enemies on fire");
}

std::shared_ptr<Damage> BlazeSkill::GetDamage() {
    const GamesparksData::SkillData* record = Record(ID);
    float percentage = record ? record->DamageToDealPercentage : 15;
    DamagePerTick = DamageImprovement + CutToInt(percentage * float(HeroStats().BaseDamage) / 100);
    return std::make_shared<BlazeDamage>(DamagePerTick, _tickInterval, _duration);
}

SceneObject* BlazeSkill::GetBulletEffect() {
    return ParticleManager::GetParticle("BlazeBulletEffect").gameObj.Get();
}

PoisonSkill::PoisonSkill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BulletType(id, skillEnum, oneTimeSkill) {
    Describe("Toxic Bullets", "Your bullets poison enemies");
}

std::shared_ptr<Damage> PoisonSkill::GetDamage() {
    const GamesparksData::SkillData* record = Record(ID);
    float percentage = record ? record->DamageToDealPercentage : 30;
    DamagePerTick = DamageImprovement + CutToInt(percentage * float(HeroStats().BaseDamage) / 100);
    if (record) {
        Interval = record->TickInterval;
        Duration = record->Duration;
    }
    return std::make_shared<PoisonDamage>(DamagePerTick, Interval, Duration);
}

SceneObject* PoisonSkill::GetBulletEffect() {
    return ParticleManager::GetParticle("ToxicBulletEffect").gameObj.Get();
}

SlowSkill::SlowSkill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BulletType(id, skillEnum, oneTimeSkill) {
    if (const GamesparksData::SkillData* record = Record(id)) {
        _slowAmmount = record->SlowAmount / 100;
        _duration = record->Duration;
    }
    Describe("Frost", "Your bullets slow down enemies");
}

std::shared_ptr<Damage> SlowSkill::GetDamage() {
    const GamesparksData::SkillData* record = Record(ID);
    float interval = record ? record->TickInterval : 0.5f;
    float part = record ? record->DamageToDealPercentage / 100 : 0;
    return std::make_shared<SlowDamage>(_slowAmmount, _duration, interval,
                                        CutToInt(part * float(HeroStats().CurrentDamage)));
}

SceneObject* SlowSkill::GetBulletEffect() {
    return ParticleManager::GetParticle("FrostBulletEffect").gameObj.Get();
}

RicochetSkill::RicochetSkill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BulletBehaviour(id, skillEnum, oneTimeSkill) {
    Describe("Ricochet", "Your bullets bounce between enemies");
}
void RicochetSkill::SetBehaviour(NewBullet& bullet) {
    bullet.EnableRicochet();
}

BouncyWallSkill::BouncyWallSkill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BulletBehaviour(id, skillEnum, oneTimeSkill) {
    Describe("Bouncy Wall", "Your bullets bounce of walls");
}
void BouncyWallSkill::SetBehaviour(NewBullet& bullet) {
    bullet.EnableBouncyWall();
}
