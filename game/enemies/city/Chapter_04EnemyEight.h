// Lingo: a shoe that approaches along rows and columns, stops once nothing is between it and the
// hero, and licks at him.
#pragma once

#include "game/enemies/core/ChasingEnemy.h"

class Chapter_04EnemyEight : public ChasingEnemy {
public:
    Ref<SceneObject> HitObject;  // its tongue; active only while it is out

    // Called by the animation.
    void ColliderOn();
    void ColliderOff();
};
