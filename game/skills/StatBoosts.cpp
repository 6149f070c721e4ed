#include "game/skills/StatBoosts.h"

#include "engine/SceneObject.h"
#include "engine/canvas/CanvasMotion.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/HealthUI.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ParticleManager.h"
#include "game/stage/UITextControl.h"

DESCRIBE(MaxHP, BoostSkill)
DESCRIBE(MinorAttackBoost, BoostSkill)
DESCRIBE(MinorAttackSpeedBoost, BoostSkill)
DESCRIBE(MinorCriticalBoost, BoostSkill)
DESCRIBE(MajorCriticalBoost, BoostSkill)
DESCRIBE(Lifesteal, BoostSkill)
DESCRIBE(HeadshotBoost, BoostSkill)
DESCRIBE(DodgeChanceIncrease, BoostSkill)
DESCRIBE(Heal, BoostSkill)
DESCRIBE(StrongHeartBoost, BoostSkill)
DESCRIBE(SmartBoost, BoostSkill)
DESCRIBE(ExtraLife, Skill)

SKILL(Heal, Skills::Heal, SkillsID::HealID, NO, "Heal", "Restores health now")
SKILL(MinorAttackBoost, Skills::WeaponPowerMinor, SkillsID::WeaponPowerJrID, NO, "Weapon Power Jr",
      "Your weapon shoots slightly faster")
SKILL(MaxHP, Skills::MaxHP, SkillsID::MaxHpID, NO, "Max HP", "Your HP is Increased")
SKILL(Lifesteal, Skills::Lifesteal, SkillsID::LifestealID, YES, "Lifesteal",
      "Chance to kill an enemy instantly")
SKILL(MajorCriticalBoost, Skills::CriticalHitMajor, SkillsID::CriticalHitID, NO, "Critical Hit",
      "Your critical chance and damage increased")
SKILL(MinorCriticalBoost, Skills::CriticalHitMinor, SkillsID::CriticalBoostJrID, NO,
      "Critical Boost Jr", "Your critical change and damage slightly increased")
SKILL(HeadshotBoost, Skills::Headshot, SkillsID::HeadshotID, YES, "Headshot",
      "Chance to defeat enemy instantly!")
SKILL(MinorAttackSpeedBoost, Skills::RateOfFireMinor, SkillsID::RateOfFireJrID, NO,
      "Rate of Fire Jr", "Your weapon shoots slightly faster!")
SKILL(DodgeChanceIncrease, Skills::Dodge, SkillsID::DodgeID, YES, "Dodge",
      "Your dodge rate increases")

using GamesparksData::SkillData;

MaxHP::MaxHP(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BoostSkill(id, skillEnum, oneTimeSkill),
      _hpToIncreasePercentage(Number(&SkillData::HpIncreasePercentage, 20)) {}

float MaxHP::ReturnMaxHPIncrease() const {
    return Target->CharacterParameters->BaseHP * _hpToIncreasePercentage / 100;
}

// Keeps the health bar as full as it was.
void MaxHP::IncreaseStats() {
    CharacterParameters& stats = *Target->CharacterParameters;
    int amount = TruncateToInt(ReturnMaxHPIncrease());
    if (!IsExactly<FakePlayer>(*Target))  // the partner's own client shows it
        UITextControl::ShowMaxHPText(*Target, Vector3::One(), UITextControl::Gain,
                                     Text("MaxHP+ ", amount), 0.3f);
    float filled = stats.MaxHealth > 0 ? float(stats.CurrentHP) / float(stats.MaxHealth) : 0;
    stats.MaxHealth += amount;
    stats.CurrentHP = TruncateToInt(Clamp01(filled) * float(stats.MaxHealth));
    if (Target->PlayerObservable && Target->PlayerObservable->HealthBar())
        CanvasMotion::Pop(*Target->PlayerObservable->HealthBar()->object);
}

// Always has these values, whatever the caller passes.
MinorAttackBoost::MinorAttackBoost(int id, Skills, ::OneTimeSkill)
    : BoostSkill(id, Skills::WeaponPowerMinor, OneTimeSkill::NO),
      _damageIncreasePercentage(Number(&SkillData::DamageIncreasePercentage, 15)) {}

void MinorAttackBoost::IncreaseStats() {
    if (DerivesDirectlyFrom<Player>(*Target)) return;  // has no effect on the hero's plane
    PlayerParameters& stats = *Target->Stats();
    stats.GainDamage(TruncateToInt(_damageIncreasePercentage * float(stats.BaseDamage) / 100));
}

MinorAttackSpeedBoost::MinorAttackSpeedBoost(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BoostSkill(id, skillEnum, oneTimeSkill),
      _attackSpeedPercentage(Number(&SkillData::AttackSpeedPercentage, 15)) {}

void MinorAttackSpeedBoost::IncreaseStats() {
    Target->Stats()->GainAttackSpeed(_attackSpeedPercentage / 100);
    Target->UpdateAttackSpeed();
}

CriticalBoost::CriticalBoost(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill, float chance,
                             float damage)
    : BoostSkill(id, skillEnum, oneTimeSkill),
      _criticalChanceIncrease(Number(&SkillData::CriticalChanceIncreasePercentage, chance)),
      _criticalDamageIncrease(Number(&SkillData::CriticalDamageIncreasePercentage, damage)) {}

void CriticalBoost::Raise(CharacterParameters& stats, float factor) const {
    stats.CriticalChance = Clamp01(stats.CriticalChance + _criticalChanceIncrease * factor);
    stats.CriticalDamagePercentage += _criticalDamageIncrease * factor;
}

void CriticalBoost::IncreaseStats() {
    Raise(*Target->CharacterParameters, 0.01f);
}

void CriticalBoost::ImproveStat(float fraction) {
    if (std::exchange(_alreadyImprove, true)) return;
    Raise(*Player::Instance->CharacterParameters, fraction / 100);
}

MinorCriticalBoost::MinorCriticalBoost(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : CriticalBoost(id, skillEnum, oneTimeSkill, 5, 20) {}

MajorCriticalBoost::MajorCriticalBoost(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : CriticalBoost(id, skillEnum, oneTimeSkill, 10, 40) {}

Lifesteal::Lifesteal(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BoostSkill(id, skillEnum, oneTimeSkill),
      _healAmmountPercentage(Number(&SkillData::HealAmountPercentage, 1.5f)) {}

void Lifesteal::IncreaseStats() {
    Target->Stats()->BloodthirstPercentage += _healAmmountPercentage / 100;
}

HeadshotBoost::HeadshotBoost(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BoostSkill(id, skillEnum, oneTimeSkill),
      _headshotChance(Number(&SkillData::HeadshotChanceIncrease, 12.5f)) {}

void HeadshotBoost::IncreaseStats() {
    Target->Stats()->HeadshotChance += _headshotChance / 100;
}

DodgeChanceIncrease::DodgeChanceIncrease(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BoostSkill(id, skillEnum, oneTimeSkill),
      _dodgeChanceIncreasePercentage(Number(&SkillData::DodgeChanceIncreasePercentage, 20)) {}

void DodgeChanceIncrease::IncreaseStats() {  // a second one adds nothing
    Target->Stats()->DodgeChance = _dodgeChanceIncreasePercentage / 100;
}

Heal::Heal(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BoostSkill(id, skillEnum, oneTimeSkill),
      _healPercentage(Number(&SkillData::HealAmountPercentage, 40)) {}

void Heal::IncreaseStats() {
    if (!IsExactly<Player>(*Target) || Player::IsDown()) return;  // only a revive helps him up
    Player& hero = *Player::Instance;
    PlayerParameters& stats = *hero.Stats();
    int amount = TruncateToInt(stats.BaseHP * _healPercentage / 100);
    UITextControl::ShowText(hero, Vector3::One(), UITextControl::Gain, Text("+ ", amount));
    stats.CurrentHP = std::clamp(stats.CurrentHP + amount, 0, stats.MaxHealth);
    ParticleManager::ShowOn("Heal", *hero.object, 3, 0);
}

void StrongHeartBoost::IncreaseStats() {
    if (IsExactly<Player>(*Target))
        Player::Instance->Stats()->StrongHeartPercentage += Parameters::StrongHeartIncrease;
}

void SmartBoost::IncreaseStats() {
    if (IsExactly<Player>(*Target))
        Player::Instance->Stats()->SmartBoostPercentage += Parameters::SmartPercentage;
}

ExtraLife::ExtraLife(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : Skill(id, skillEnum, oneTimeSkill) {
    ++GamesparksData::PlayerData.RemainingRevives;
}
