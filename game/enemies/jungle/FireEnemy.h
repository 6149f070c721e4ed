// Pepper: walks, turns to the closest player and breathes fire.
#pragma once

#include "game/enemies/core/MatrixMovingEnemies.h"
#include "game/services/SoundLoop.h"

class BoxCollider;
class ParticleEffect;

class FireEnemy : public MatrixMovingEnemies {
public:
    Ref<BoxCollider> FireCollider;  // the breath; off except while it burns
    Ref<ParticleEffect> _FireBreath;
    float FireDuration = 2;  // of the burn, in seconds
    int FireTicks = 4;

    void SetTarget(SceneObject* target);
    void FireAttackAnim();  // the clip's moment of breath

    void StartAttack() override;
    void StopAttack() override;
    void DoOnDeath() override;

    void SyncPepperMove(bool isMoving);
    void SyncPepperCharge();
    void SyncPepperAttack();
    void SyncStopPepperAttack();

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine DelayForCollider();

    Ref<SceneObject> _target;
    RoutineHandle breath;
    SoundLoop steps;
};

class PepperFireDamage : public Component {  // on the breath
protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Ref<FireEnemy> _fireEnemy;
};
