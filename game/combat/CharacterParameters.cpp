#include "game/combat/CharacterParameters.h"

#include "game/combat/DamageControl.h"

DESCRIBE(CharacterParameters, Component, ID, CurrentHP, Resistances, CriticalChance,
         CriticalDamagePercentage, HealthBarPosition, MaxHealth, CurrentDamage, AttackSpeed,
         MovementSpeed)

void CharacterParameters::OnCreate() {
    BaseDamage = CurrentDamage;
    BaseHP = float(MaxHealth);
    DamageControl = object->Get<::DamageControl>();
}
