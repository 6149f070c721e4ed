// How strong an enemy is: the backend's table gives its values, the level, the player's test group,
// the chapter and the player's skill change them, each rounding for itself.
#pragma once

#include "engine/Component.h"

class CharacterParameters;

class ScaleManager {
public:
    static void ScaleEnemy(CharacterParameters& stats);
    static void ScaleEnemy(CharacterParameters& stats, int scaleID);
    // Kills the other one in so many hits and falls to so many of its own.
    static void ScaleEnemyBasedOnOtherCharacter(CharacterParameters& stats, float hitsToKill,
                                                float hitsToGetKilled,
                                                const CharacterParameters& other);
    // What a hit of this hero is worth, as if he fired no faster than without items.
    static int HitOf(const CharacterParameters& hero);
    static void BaseEnemyScale(CharacterParameters& stats);
    static void AbTestEnemyScaling(CharacterParameters& stats);
    static void EnemyCustomScale(CharacterParameters& stats);
    static void DynamicDifficultyScale(CharacterParameters& stats);
};
