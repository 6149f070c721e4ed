// Pepper: walks, turns to the closest player and breathes fire.
#pragma once

#include "game/enemies/core/ContactDamage.h"
#include "game/enemies/core/MatrixMovingEnemies.h"
#include "game/services/SoundLoop.h"

class BoxCollider;
class ParticleEffect;

class FireEnemy : public MatrixMovingEnemies {
public:
    Ref<BoxCollider> FireCollider;  // the breath; off except while it burns
    Ref<ParticleEffect> _FireBreath;
    float TimeToAttackWhenStay = 1;
    float FireDuration = 2;  // of the burn, in seconds
    int FireTicks = 4;

    void SetTarget(SceneObject& target);
    void SetRotationSpeed(float speed) { _rotationSpeed = speed; }
    Vector3 GetDirectionToTarget() const { return _directionToTarget; }
    void FireAttackAnim();  // the clip's moment of breath

    void Move() override;
    void Attack() override {}
    void AttackMultiplayer(Vector3, float, bool) override {}
    void SetDestination(Vector3 destination) override;
    void StartAttack() override;
    void StopAttack() override;
    void DoOnDeath() override;
    void PlayDeathAnimation() override;

    void SyncPepperMove(bool isMoving);
    void SyncPepperCharge();
    void SyncPepperAttack();
    void SyncStopPepperAttack();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override { contact.Enter(*other); }
    void OnTriggerStay(Collider* other) override { contact.Stay(*other); }
    void OnTriggerExit(Collider* other) override { contact.Leave(*other); }
    void CheckContent(ContentReport& report) const override;

private:
    Routine DelayForCollider();
    void EndBreath();

    ContactDamage contact;
    float _rotationSpeed = 360;
    Ref<SceneObject> _target;
    Vector3 _directionToTarget;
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
