#include "game/combat/CharacterParameters.h"

#include "game/combat/DamageControl.h"

DESCRIBE(CharacterParameters, Component, ID, CurrentHP, State, BaseHP, BaseDamage, Resistances,
         CriticalChance, CriticalDamagePercentage, SpedUpLerpForHealthBar, HealthBarPosition,
         MaxHealth, CurrentDamage, AttackSpeed, MovementSpeed, Knockback)

void CharacterParameters::OnCreate() {
    BaseDamage = CurrentDamage;
    BaseHP = float(MaxHealth);
    DamageControl = object->Get<::DamageControl>();
}
