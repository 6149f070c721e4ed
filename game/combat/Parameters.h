// Balancing constants, and the layers that collisions and raycasts check for. "Percentage" and
// "Increase" values are fractions: 0.1 is 10%.
#pragma once

#include "engine/Math.h"

struct Parameters {
    static constexpr int PlayCost = 4;  // energy per run from the wheel; the Play button takes more

    // Poison of enemy projectiles
    static constexpr int DamagePerTickPoisonEnemy = 12;
    static constexpr float IntervalPoison = 0.5f;
    static constexpr float DurationPoison = 5;

    // The hero's bullets
    static constexpr float MultishotDelay = 0.1f;      // seconds between the shots of a burst
    static constexpr float FrontBulletOffset = 0.25f;  // between parallel bullets
    static constexpr int MaxBounces = 3;
    static constexpr int RicochetMaximum = 3;

    // Skills and equipment
    static constexpr float HeadshotChanceIncrease = 0.05f;
    static constexpr int HeartHeal = 57;
    static constexpr float StrongHeartIncrease = 0.2f;
    static constexpr float BloodthirstHealPercentage = 0.01f;
    static constexpr float SmartPercentage = 0.1f;
    static constexpr int HolyTouchDamage = 15;
    static constexpr int NumberOfDirections = 8;
    static constexpr int DeathBombDamage = 15;
    static constexpr float DeathBombRadius = 3;
    static constexpr float BoltRadius = 7;
    static constexpr int BoltDamage = 10;
    static constexpr float FreezeDuration = 2;
    static constexpr float ChilingBlastRadius = 3;
    static constexpr Vector3 ShieldGuardOffset{0, 0.5f, 0};

    // Volume of hits on a partner: at full volume, players would take them for hits on themselves.
    static constexpr float PartnersHitVolume = 0.35f;

    // Layers
    static constexpr int WallLayer = 9;
    static constexpr int BossLayer = 12;
    static constexpr int StaticWallLayer = 14;
    static constexpr int LevelGateLighting = 30;
    static constexpr int WaterLayer = 4;
    static constexpr int SpikesLayer = 16;
    static constexpr int EnemyLayer = 10;
    static constexpr int FlyEnemyLayer = 13;

    static inline int PlayerMaxLevel = 0;  // number of entries in the run's experience table
    static inline float ReturnDamagePercentage = 0.25f;
};
