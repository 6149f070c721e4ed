// Lingo: a shoe that chases a player along rows and columns. Once it is close enough, with no wall
// in between, it stops and licks at them.
#pragma once

#include "game/enemies/core/ChasingEnemy.h"

class Chapter_04EnemyEight : public ChasingEnemy {
public:
    Ref<SceneObject> HitObject;  // its tongue; active only while it is out

    // Called by the animation.
    void ColliderOn();
    void ColliderOff();

    void StopAttack() override;
};
