// Pepper: walks, turns to the closest player and breathes fire.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class Breath;
class DangerSign;

class FireEnemy : public MatrixMovingEnemies {
public:
    Ref<Breath> _FireBreath;
    Ref<DangerSign> Strip;  // marks the ground that will burn; shown by the animation

    void SetTarget(SceneObject* target);
    void FireAttackAnim();  // called by the animation when it breathes fire

    void StartAttack() override;
    void StopAttack() override;

    void SyncPepperMove(bool isMoving) { ShowMoving(isMoving); }
    void SyncPepperCharge();
    void SyncPepperAttack();
    void SyncStopPepperAttack();

protected:
    const char* MoveCall() const override { return "SyncPepperMove"; }

private:
    Ref<SceneObject> _target;
};
