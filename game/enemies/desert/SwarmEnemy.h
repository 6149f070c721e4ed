// Veze: weaves towards the closest player. The queen's brood hovers where it appeared until one
// comes near, or is flung off first.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class SwarmEnemy : public NonMatrixMovingEnemies {
public:
    float SmoothRotation = 3;                   // part of the way to its wanted direction, a second
    float RotateAngleSpeed = 0.8f;              // swings from side to side, a second
    float MaxAngleMin = 50, MaxAngleMax = 110;  // how wide, in degrees
    float TimeForNewAngle = 1.5f;               // seconds until it weaves more or less widely
    float TimeToStartFollow = 0.8f;             // the longest flight after a fling, in seconds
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
    void FlyOn();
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
