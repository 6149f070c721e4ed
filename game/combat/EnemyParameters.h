// The stat block of enemies and bosses: filled from the backend's table by its ID and scaled for
// the level.
#pragma once

#include <string>

#include "engine/Math.h"
#include "engine/Template.h"
#include "game/combat/CharacterParameters.h"

class EnemyParameters : public CharacterParameters {
public:
    int HeartDropChance = 0;   // percent
    int AmountOfXPToGive = 0;  // at least 1: leaves coins behind
    int AmountOfGoldToGive = 0;
    // Just over a freeze or a slow-down: no new one for a while.
    bool FreezeResistant = false, SlowResistant = false, PlayerIsHit = false;
    float FreezeResistanceTimer = 2, SlowResistanceTimer = 2, PlayerResistanceTimer = 1;

    // A boss with little health left burns.
    float TimeForFire = 0.6f, _ResetTimeForFire = 0.6f;
    float RadiusForFireToSpawn = 1;
    float CentarForRadiusOfExplosion = 1;
    Ref<SceneObject> FireEffectPosition;
    Vector3 FireSpawnPos;

    static constexpr Vector3 EffectHeight{0, 0.5f, 0};
    Template<> DeathEffect;        // appears that far above it
    bool ReinstantiateHP = false;  // made anew with the health it had
    std::string EnemyName;
    int CollisionDamage = 0;
    Ref<SceneObject> EffectPosition;     // where it burns and freezes
    bool ParametersInitialized = false;  // until then it does nothing

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void FillFromTable();

    float _freezeResistanceTimerReset = 0, _slowResistanceTimerReset = 0,
          _resetPlayerResistance = 0;
};
