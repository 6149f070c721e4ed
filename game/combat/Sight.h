// Whom the hero, or somebody on his side, can aim at from a place.
#pragma once

#include <vector>

#include "engine/Math.h"

class SceneObject;

struct EnemiesInSight {
    std::vector<SceneObject*> visible, hidden;  // hidden: behind something

    bool Sees(const SceneObject& enemy) const;
    SceneObject* Nearest(Vector3 place) const;  // a visible one, else a hidden one, else none
};
EnemiesInSight LookForEnemies(Vector3 from);
