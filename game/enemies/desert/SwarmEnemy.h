// Veze: weaves towards the closest player. The queen's brood first hovers where it appeared until a
// player comes near, or is flung out.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class SwarmEnemy : public NonMatrixMovingEnemies {
public:
    float SmoothRotation = 3;                   // multiple of the remaining angle, per second
    float RotateAngleSpeed = 0.8f;              // swings from one side to the other, per second
    float MaxAngleMin = 50, MaxAngleMax = 110;  // width of the swings, in degrees
    float TimeForNewAngle = 1.5f;               // seconds until it picks a new width
    float TimeToStartFollow = 0.8f;             // longest flight after being flung, in seconds
    float CatapultSpeed = 9;

    void SetTarget(SceneObject* target) override;
    void SetWaiting() { _waiting = true; }
    void StartFollow(bool isFlung) { _catapult = isFlung; }

    void Move() override;

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    void Hover();
    void FlyStraight();
    void Follow();
    void ChooseAngle();

    Ref<SceneObject> _target;
    Vector3 _beeDirection;
    float _maxAngle = 0;
    float _timeForNewAngle = 0;
    bool _catapult = false, _waiting = false;
    Vector3 _startWaitingPos;
    std::optional<Vector3> _waitingPos;
};
