#include "game/skills/BulletSkills.h"

#include "engine/SceneObject.h"
#include "game/combat/AreaDamage.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/ParticleManager.h"
#include "game/skills/NewBullet.h"

DESCRIBE(BasicSkill, BulletType)
DESCRIBE(BlazeSkill, BulletType)
DESCRIBE(PoisonSkill, BulletType)
DESCRIBE(SlowSkill, BulletType)
DESCRIBE(FreezeSkill, BulletType)
DESCRIBE(BoltSkill, BulletType)
DESCRIBE(RicochetSkill, BulletBehaviour)
DESCRIBE(BouncyWallSkill, BulletBehaviour)
DESCRIBE(PiercingShotSkill, BulletBehaviour)
DESCRIBE(HolyTouchSkill, BulletBehaviour)
DESCRIBE(ChilingBlastSkill, EnemyDeathSkill)

SKILL(BlazeSkill, Skills::FlameBullet, SkillsID::FlameBulletsID, YES, "Flame Bullets",
      "Your bullets set enemies on fire")
SKILL(RicochetSkill, Skills::Ricochet, SkillsID::RicochetID, YES, "Ricochet",
      "Your bullets bounce between enemies")
SKILL(BouncyWallSkill, Skills::BouncyWall, SkillsID::BouncyWallID, YES, "Bouncy Wall",
      "Your bullets bounce of walls")
SKILL(SlowSkill, Skills::FrostBullet, SkillsID::FrostID, YES, "Frost",
      "Your bullets slow down enemies")
SKILL(PoisonSkill, Skills::ToxicBullet, SkillsID::ToxicBulletsID, YES, "Toxic Bullets",
      "Your bullets poison enemies")

using GamesparksData::SkillData;

// Always the local hero's stats, whoever fires.
static const CharacterParameters& HeroStats() {
    return *Player::Instance->CharacterParameters;
}

std::shared_ptr<Damage> BasicSkill::GetDamage() {
    return std::make_shared<RangedDamage>(HeroStats().CurrentDamage, Player::Instance);
}

BlazeSkill::BlazeSkill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BulletType(id, skillEnum, oneTimeSkill),
      _tickInterval(Number(&SkillData::TickInterval, 0.25f)),
      _duration(Number(&SkillData::Duration, 2)) {}

std::shared_ptr<Damage> BlazeSkill::GetDamage() {
    float percentage = Number(&SkillData::DamageToDealPercentage, 15);
    DamagePerTick =
        DamageImprovement + TruncateToInt(percentage * float(HeroStats().BaseDamage) / 100);
    return std::make_shared<BlazeDamage>(DamagePerTick, _tickInterval, _duration);
}

SceneObject* BlazeSkill::GetBulletEffect() {
    return ParticleManager::GetParticle("BlazeBulletEffect").gameObj.Get();
}

std::shared_ptr<Damage> PoisonSkill::GetDamage() {
    float percentage = Number(&SkillData::DamageToDealPercentage, 30);
    DamagePerTick =
        DamageImprovement + TruncateToInt(percentage * float(HeroStats().BaseDamage) / 100);
    Interval = Number(&SkillData::TickInterval, 1);
    Duration = Number(&SkillData::Duration, 10000);
    return std::make_shared<PoisonDamage>(DamagePerTick, Interval, Duration);
}

SceneObject* PoisonSkill::GetBulletEffect() {
    return ParticleManager::GetParticle("ToxicBulletEffect").gameObj.Get();
}

SlowSkill::SlowSkill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BulletType(id, skillEnum, oneTimeSkill),
      _slowAmmount(Number(&SkillData::SlowAmount, 30) / 100),
      _duration(Number(&SkillData::Duration, 2)) {}

std::shared_ptr<Damage> SlowSkill::GetDamage() {
    float fraction = Number(&SkillData::DamageToDealPercentage, 15) / 100;
    return std::make_shared<SlowDamage>(_slowAmmount, _duration,
                                        Number(&SkillData::TickInterval, 0.5f),
                                        TruncateToInt(fraction * float(HeroStats().CurrentDamage)));
}

SceneObject* SlowSkill::GetBulletEffect() {
    return ParticleManager::GetParticle("FrostBulletEffect").gameObj.Get();
}

std::shared_ptr<Damage> FreezeSkill::GetDamage() {
    return std::make_shared<FreezeDamage>(Parameters::FreezeDuration);
}

std::shared_ptr<Damage> BoltSkill::GetDamage() {
    return std::make_shared<BoltDamage>(Parameters::BoltDamage, Parameters::BoltRadius);
}

void RicochetSkill::SetBehaviour(NewBullet& bullet) {
    bullet.EnableRicochet();
}

void BouncyWallSkill::SetBehaviour(NewBullet& bullet) {
    bullet.EnableBouncyWall();
}

void PiercingShotSkill::SetBehaviour(NewBullet& bullet) {
    bullet.EnablePiercingShot();
}

void HolyTouchSkill::SetBehaviour(NewBullet& bullet) {
    HolyTouchDamage().Update(bullet);
}

void ChilingBlastSkill::Activate(CharacterBehavior& dying) {
    ChilingBlastDamage(Parameters::ChilingBlastRadius).Update(dying, nullptr);
}
