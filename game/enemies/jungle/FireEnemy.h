// Pepper: walks, turns to the closest player and breathes fire.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class Breath;
class DangerSign;

class FireEnemy : public MatrixMovingEnemies {
public:
    Ref<Breath> _FireBreath;
    Ref<DangerSign> Strip;  // which will burn; its clip shows it

    void SetTarget(SceneObject* target);
    void FireAttackAnim();  // the clip's moment of breath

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
