// Buzz: flies up to the closest player, backs off, and dashes at where the player was when it began
// to back off. Outer walls send it back to the middle.
#pragma once

#include "engine/animation/Curve.h"
#include "game/combat/MatrixMovingEnemies.h"

class ParticleEffect;

class Drone : public NonMatrixMovingEnemies {
public:
    bool NearStaticWall = false;  // has touched an outer wall, and hasn't got away yet
    bool Strafe = false;          // on its way back from a wall
    float StrafingTimer = 0.7f;   // longest flight back, in seconds
    float StrafingSpeed = 3;
    Ref<SceneObject> BodyToRotate;
    std::vector<Ref<ParticleEffect>> boosterParticles;

    void SetTarget(SceneObject* target) override;
    void SetRotationSpeed(float speed) { _rotationSpeed = speed; }  // degrees a second
    void SetMovementSpeed(float speed);
    void SetAttackDirection(Vector3 direction) { _attackDirection = direction; }
    void StartMoveBack() { SetMovingBack(true); }
    void StopMoveBack() { SetMovingBack(false); }
    void StartStrafing();
    void StopStrafing();
    void StartRotateBodyXAxis();  // dips for a dash
    void StopRotateBodyXAxis();

    void Move() override;
    void Attack() override;

    void BackOffSound();  // called by the animation
    void AttackEffect();
    void SyncStrafeingStartRPC() { Strafe = true; }
    void SyncStopStrafeingRPC() { Strafe = false; }
    void SyncStartRotatingBodyXAxis() { _isRotatingBodyXAxis = true; }
    void SyncStopRotatingBodyXAxis() { _isRotatingBodyXAxis = false; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;
    virtual Vector3 RetreatPoint() const;  // the arena's middle

private:
    void SetMovingBack(bool isMovingBack);
    void Retreat();  // from a wall
    void Dip();
    void Bank(Vector3 direction);
    Routine BurnBooster();

    Curve _attackHeightCurve, _attackRotationCurve;  // of its body during a dash
    Ref<SceneObject> _target;
    Vector3 _attackDirection;
    float _rotationSpeed = 360;
    bool _moveBack = false, _isRotatingBodyXAxis = false, _boosterEffectActive = false;
    float _timeSinceCurveStarted = 0, _resetStrafingTimer = 0;
    float height = 0, pitch = 0, _bodyRotationZ = 0;  // current pose of its body
};
