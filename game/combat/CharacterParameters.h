// The stat block of a character. Skills, items, talents and damage change the fields directly.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class ResistancesFromAttacksComponent;

class CharacterParameters : public Component {
public:
    int ID = 0;  // its row in the backend's table
    int CurrentHP = 0;
    Ref<class DamageControl> DamageControl;
    CharacterState State = CharacterState::Move;
    float BaseHP = 0;  // maximum health at the start, before anything raised it
    int BaseDamage = 0;
    float CriticalChance = 0;            // 0 to 1
    float CriticalDamagePercentage = 0;  // 0.5: half as much again
    Ref<ResistancesFromAttacksComponent> Resistances;
    bool SpedUpLerpForHealthBar = false;  // was moved in an instant, so its bar jumps too
    Ref<SceneObject> HealthBarPosition;   // above it, where bars and floating texts sit
    int MaxHealth = 0;
    int CurrentDamage = 0;
    float AttackSpeed = 0;  // shots a second
    float MovementSpeed = 0;
    int Knockback = 1;  // factor on an enemy's own movement: 0 while it is pushed back

protected:
    void OnCreate() override;

private:
    int Order() const override { return -20; }  // filled before its character reads it
};
