// Finds the enemies that the hero or an ally can aim at from a position.
#pragma once

#include <vector>

#include "engine/Math.h"

class SceneObject;

struct EnemiesInSight {
    std::vector<SceneObject*> visible, hidden;  // hidden: behind a wall

    bool Sees(const SceneObject& enemy) const;
    SceneObject* Nearest(Vector3 position) const;  // a visible one, else a hidden one, else null
};
EnemiesInSight LookForEnemies(Vector3 from);
