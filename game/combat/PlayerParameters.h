// The hero's stat block, filled from the backend's character table.
#pragma once

#include "game/combat/CharacterParameters.h"

class PlayerParameters : public CharacterParameters {
public:
    int Level = 1;  // within the run
    float HeadshotChance = 0;
    float StrongHeartPercentage = 0;  // extra healing from hearts
    float BloodthirstPercentage = 0;  // fraction of MaxHealth healed when an enemy dies
    float SmartBoostPercentage = 0;   // extra experience
    float HeartHealIncrease = 0;
    float KnockbackForce = 0;
    float KnockbackTime = 0;
    int CoinEnemyValueBoost = 0;
    float DodgeChance = 0;
    float MaxDodgeChance = 0;
    bool IsInvincible = false;  // for developers, and for the end of some modes
    bool IsInWall = false;
    bool IsSpikeDamageResistant = false;
    float SpikeDamageResistanceTimer = 0;
    float SpikeTriggerDamageTimer = 0;
    float DropChanceIncreasePercentage = 0;
    float FrostResistanceTimer = 0;
    float FrostResistanceTimerReset = 0;
    bool IsFrostResistant = false;
    Ref<class InGamePowerupManager> InGamePowerupManager;
    float SpikeTriggerDamageTimerReset = 0;
    float SpikeDamageResistanceTimerReset = 0;
    int CachedHP = 0;
    int SecondaryAttackDamageIncrease = 0;
    int SecondaryAttackChargeSpeedIcrease = 0;  // percent

    bool HasPowerup(InGamePowerup kind) const;  // timed power-ups only
    // Permanent values and changes, correct even while a timed power-up affects the same stat.
    void GainDamage(int amount);
    void GainAttackSpeed(float fraction);
    int DamageWithoutPowerups() const;
    // Returns the health that a heart restores, including the given fraction of MaxHealth.
    float HeartHealing(float healthFraction) const;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void FillFromTable();
    int CountPowerups(InGamePowerup kind) const;
};
