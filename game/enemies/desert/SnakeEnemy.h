// Poskok: a snake that approaches along rows and columns, coils up once nothing is between it and
// the hero, and leaps at where he stood.
#pragma once

#include "game/enemies/core/ChasingEnemy.h"

class DangerSign;
class ParticleEffect;

class SnakeEnemy : public ChasingEnemy {
public:
    Ref<ParticleEffect> _PuffEffect;  // at the take-off
    Ref<DangerSign> _Trail;           // marks the path of the leap on the ground while it coils up
    bool StartAttackAnim = false;     // it is leaping

    void SetTarget(SceneObject* target) override;
    void Coil();
    void AttackAnim();  // called by the animation when it leaps
    bool HasLanded() const;

    void Attack() override;
    void DoOnDeath() override;

    void SyncPoskokMove(bool isMoving) { ShowMoving(isMoving); }
    void SyncPoskokAttack();

protected:
    void OnFrame() override;
    const char* MoveCall() const override { return "SyncPoskokMove"; }

private:
    Vector3 _lastTargetPosition;
};
