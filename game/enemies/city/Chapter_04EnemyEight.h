// Lingo: a shoe that comes along rows and columns, stops where nothing stands between it and the
// hero, and licks at him.
#pragma once

#include "game/enemies/core/ChasingEnemy.h"

class Chapter_04EnemyEight : public ChasingEnemy {
public:
    Ref<SceneObject> HitObject;  // its tongue, a part of its body: on while it is out

    // The clip's
    void ColliderOn();
    void ColliderOff();
};
