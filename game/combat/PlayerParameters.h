// The hero's stat block, filled from the backend's character table.
#pragma once

#include "game/combat/CharacterParameters.h"

class PlayerParameters : public CharacterParameters {
public:
    int Level = 1;  // within the run
    float HeadshotChance = 0;
    float StrongHeartPercentage = 0;  // extra healing of hearts
    float BloodthirstPercentage = 0;  // part of MaxHealth healed when an enemy dies
    float SmartBoostPercentage = 0;   // extra experience
    float HeartHealIncrease = 0;
    float KnockbackForce = 0;
    float KnockbackTime = 0;
    int CoinEnemyValueBoost = 0;
    float DodgeChance = 0;
    float MaxDodgeChance = 0;
    bool IsInvincible = false;  // for the game's makers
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

    bool HasPowerup(InGamePowerup kind) const;  // one of those that run out
    // What lasts, also when it comes during a power-up that changes the same.
    void GainDamage(int amount);
    void GainAttackSpeed(float part);
    int LastingDamage() const;
    // What a heart gives back, a part of MaxHealth included.
    float HeartHealing(float partOfHealth) const;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void FillFromTable();
    int CountPowerups(InGamePowerup kind) const;
};
