// Poskok: a snake that comes along rows and columns, coils up when nothing stands between it and
// the hero, and leaps at the place where he stood.
#pragma once

#include "game/enemies/core/ChasingEnemy.h"

class DangerSign;
class ParticleEffect;

class SnakeEnemy : public ChasingEnemy {
public:
    Ref<ParticleEffect> _PuffEffect;  // where it leaps off
    Ref<DangerSign> _Trail;           // its way, shown on the ground while it gathers
    bool StartAttackAnim = false;     // it leaps

    void SetTarget(SceneObject* target) override;
    void Coil();
    void AttackAnim();  // the clip's moment of the leap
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
