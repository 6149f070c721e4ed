// Who fights against the players in the present level. The stage keeps it; GameControl.h tells what
// else there is to ask.
#pragma once

#include "engine/Math.h"
#include "engine/ObjectMap.h"

class EnemyBehavior;
class SceneObject;

class Roster {
public:
    static inline Ref<Roster> Present;  // none where there is no stage

    virtual ~Roster() = default;

    ObjectMap<SceneObject, Ref<EnemyBehavior>> EnemyDictionary;
    int NumberOfEnemies = 0;  // registered and still counted
    bool BossAlive = false;
    ObjectMap<SceneObject, Vector3>
        RestrictedPositions;  // places that jumping enemies have claimed
};
