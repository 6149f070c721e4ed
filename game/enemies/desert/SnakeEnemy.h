// Poskok: a snake that comes along rows and columns, coils up when nothing stands between it and
// the hero, and leaps at the place where he stood.
#pragma once

#include "game/enemies/core/ChasingEnemy.h"
#include "game/services/SoundLoop.h"

class ParticleEffect;

class SnakeEnemy : public ChasingEnemy {
public:
    Ref<ParticleEffect> _PuffEffect;  // where it leaps off
    Ref<SceneObject> _Trail;          // its way, shown on the ground while it gathers
    bool StartAttackAnim = false;     // it leaps

    void SetTarget(SceneObject* target) override;
    void Coil();
    void AttackAnim();  // the clip's moment of the leap
    bool HasLanded() const;

    void StartMove() override;
    void StopMove() override;
    void Attack() override;
    void DoOnDeath() override;

    void SyncPoskokMove(bool isMoving);
    void SyncPoskokAttack();

protected:
    void OnFrame() override;

private:
    void ShowWay();

    Vector3 _lastTargetPosition;
    SoundLoop slither;
};
