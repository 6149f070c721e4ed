// Scales an enemy's health and damage from the backend's table by level, test group, chapter and
// player skill. Each step rounds its result.
#pragma once

#include "engine/Component.h"

class CharacterParameters;

class ScaleManager {
public:
    static void ScaleEnemy(CharacterParameters& stats);
    static void ScaleEnemy(CharacterParameters& stats, int scaleID);
    // Makes the enemy kill `other` in `hitsToKill` hits, and die after `hitsToGetKilled` hits from
    // it.
    static void ScaleEnemyBasedOnOtherCharacter(CharacterParameters& stats, float hitsToKill,
                                                float hitsToGetKilled,
                                                const CharacterParameters& other);
    // Returns the hero's damage per hit, converted to the attack speed he has without items.
    static int DamagePerHit(const CharacterParameters& hero);
    static void BaseEnemyScale(CharacterParameters& stats);
    static void AbTestEnemyScaling(CharacterParameters& stats);
    static void EnemyCustomScale(CharacterParameters& stats);
    static void DynamicDifficultyScale(CharacterParameters& stats);
};
