// The Yeti: walks, turns to the closest player, and sneezes frost at anyone in front of it.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class Breath;
class DangerSign;

class YetiEnemy : public MatrixMovingEnemies {
public:
    Ref<Breath> FrozeCollider;
    Ref<DangerSign> Strip;  // marks the ground that will freeze; shown by the animation
    bool AttackFinished = false;

    void SetTarget(SceneObject* target);

    // Called by the animations.
    void YetiMoveSound();
    void AttackSound();
    void StartSneezing();
    void StopSneezing();

    void StopAttack() override;
};
