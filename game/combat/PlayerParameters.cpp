#include "game/combat/PlayerParameters.h"

#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Parameters.h"
#include "game/services/InTutorial.h"
#include "game/skills/InGamePowerupManager.h"
#include "game/skills/TimedPowerup.h"

DESCRIBE(PlayerParameters, CharacterParameters, Level, HeadshotChance, StrongHeartPercentage,
         BloodthirstPercentage, SmartBoostPercentage, HeartHealIncrease, KnockbackForce,
         KnockbackTime, CoinEnemyValueBoost, DodgeChance, MaxDodgeChance, IsInvincible, IsInWall,
         IsSpikeDamageResistant, SpikeDamageResistanceTimer, SpikeTriggerDamageTimer,
         DropChanceIncreasePercentage, FrostResistanceTimer, FrostResistanceTimerReset,
         IsFrostResistant, SpikeTriggerDamageTimerReset, SpikeDamageResistanceTimerReset, CachedHP,
         SecondaryAttackDamageIncrease, SecondaryAttackChargeSpeedIcrease)

void PlayerParameters::OnCreate() {
    if (ID > 0 && IsSignedIn())
        FillFromTable();
    else if (ID > 0)
        MaxHealth = IsInTutorial() ? 600 : 10000;
    FrostResistanceTimerReset = FrostResistanceTimer;
    SpikeTriggerDamageTimerReset = SpikeTriggerDamageTimer;
    SpikeDamageResistanceTimerReset = SpikeDamageResistanceTimer;
    InGamePowerupManager = object->Get<::InGamePowerupManager>();
    CharacterParameters::OnCreate();
}

void PlayerParameters::FillFromTable() {
    auto found = GamesparksData::CharacterData.find(ID);
    if (found == GamesparksData::CharacterData.end())
        return LogError("the backend has no character with the ID ", ID,
                        ": keeping the template's values");
    const GamesparksData::CharacterParametersData& row = found->second;
    const GamesparksData::ABTestData& test = GamesparksData::ActiveABTest;
    MaxHealth = TruncateToInt(test.FactorOrOne(test.PlayerHealthMultiplier) * float(row.HP));
    CurrentDamage =
        TruncateToInt(test.FactorOrOne(test.PlayerDamageMultiplier) * float(row.Damage));
    CriticalChance = row.CritChancePercentage / 100;
    CriticalDamagePercentage = row.CritDamagePercentage / 100;
    HeadshotChance = row.HeadshotChancePercentage / 100;
    StrongHeartPercentage = row.StrongHeartPercentage / 100;
    BloodthirstPercentage = row.BloodthirstPercentage / 100;
    SmartBoostPercentage = row.SmartBoostPercentage / 100;
    DodgeChance = row.DodgeChancePercentage / 100;
    MaxDodgeChance = row.MaxDodgeChancePercentage / 100;
    KnockbackTime = row.KnockbackTime;
    KnockbackForce = row.KnockbackForce;
    MovementSpeed = row.MovementSpeed;
    AttackSpeed = row.AttackSpeed;
}

float PlayerParameters::HeartHealing(float healthFraction) const {
    return float(Parameters::HeartHeal) * (1 + StrongHeartPercentage) +
           healthFraction * float(MaxHealth) + HeartHealIncrease;
}

bool PlayerParameters::HasPowerup(InGamePowerup kind) const {
    return InGamePowerupManager && InGamePowerupManager->IsPowerupActive(kind);
}

int PlayerParameters::CountPowerups(InGamePowerup kind) const {
    return InGamePowerupManager ? InGamePowerupManager->CountPowerups(kind) : 0;
}

void PlayerParameters::GainDamage(int amount) {
    CurrentDamage += amount << CountPowerups(InGamePowerup::QuadDamage);
}

int PlayerParameters::DamageWithoutPowerups() const {
    return CurrentDamage >> CountPowerups(InGamePowerup::QuadDamage);
}

void PlayerParameters::GainAttackSpeed(float fraction) {
    float hasteBonus = TimedPowerup::HasteShots * float(CountPowerups(InGamePowerup::Haste));
    AttackSpeed += (AttackSpeed - hasteBonus) * fraction;
}

void PlayerParameters::OnFrame() {
    if (!IsFrostResistant) return;
    FrostResistanceTimer -= FrameTime();
    if (FrostResistanceTimer > 0) return;
    IsFrostResistant = false;
    FrostResistanceTimer = FrostResistanceTimerReset;
}
