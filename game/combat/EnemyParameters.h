// The stats of enemies and bosses, filled from the backend's table by ID and scaled for the level.
#pragma once

#include <string>

#include "engine/Math.h"
#include "engine/Template.h"
#include "game/combat/CharacterParameters.h"

class EnemyParameters : public CharacterParameters {
public:
    int HeartDropChance = 0;   // percent
    int AmountOfXPToGive = 0;  // 1 or more: drops coins
    int AmountOfGoldToGive = 0;
    // Temporary immunity after a freeze or slow.
    bool FreezeResistant = false, SlowResistant = false, PlayerIsHit = false;
    float FreezeResistanceTimer = 2, SlowResistanceTimer = 2, PlayerResistanceTimer = 1;

    // Fire on a boss that is low on health.
    float TimeForFire = 0.6f, _ResetTimeForFire = 0.6f;
    float RadiusForFireToSpawn = 1;
    float CentarForRadiusOfExplosion = 1;
    Ref<SceneObject> FireEffectPosition;
    Vector3 FireSpawnPos;

    static constexpr Vector3 EffectHeight{0, 0.5f, 0};
    Template<> DeathEffect;        // spawned EffectHeight above it
    bool ReinstantiateHP = false;  // recreated during a fight: keeps the CurrentHP it was given
    std::string EnemyName;
    int CollisionDamage = 0;
    Ref<SceneObject> EffectPosition;     // where fire and frost effects are attached
    bool ParametersInitialized = false;  // it does nothing until then

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void FillFromTable();

    float _freezeResistanceTimerReset = 0, _slowResistanceTimerReset = 0,
          _resetPlayerResistance = 0;
};
