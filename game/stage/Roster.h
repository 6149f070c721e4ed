// The enemies in the current level. The stage (GameControl) derives from this class and keeps it up
// to date.
#pragma once

#include "engine/Math.h"
#include "engine/ObjectMap.h"

class EnemyBehavior;
class SceneObject;

class Roster {
public:
    static inline Ref<Roster> Present;  // null where there is no stage

    virtual ~Roster() = default;

    ObjectMap<SceneObject, Ref<EnemyBehavior>> EnemyDictionary;
    int NumberOfEnemies = 0;  // registered and still counted
    bool BossAlive = false;
    ObjectMap<SceneObject, Vector3>
        RestrictedPositions;  // places that jumping enemies have claimed
};
