// The Yeti: walks, turns to the closest player, and sneezes frost at whoever stands before it.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class Breath;
class DangerSign;

class YetiEnemy : public MatrixMovingEnemies {
public:
    Ref<Breath> FrozeCollider;
    Ref<DangerSign> Strip;  // which will freeze; its clip shows it
    bool AttackFinished = false;

    void SetTarget(SceneObject* target);

    // Its clips'
    void YetiMoveSound();
    void AttackSound();
    void StartSneezing();
    void StopSneezing();

    void StopAttack() override;
};
