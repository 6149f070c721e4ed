// Stuka: a paper dart that flies about, turns to the closest player and dives along its nose,
// dropping shots while he is ahead. Then it backs off.
#pragma once

#include "engine/animation/Curve.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/GlidingEnemy.h"

// Leaves level and bends down to the place it is for.
class Ch_04EnemyThreeBullet : public StraightShot {
public:
    float Smoothness = 8;  // how fast it bends: the part of the way there, a second

    void SetPlayerDir(Vector3 place);  // before its first frame

protected:
    void OnFirstFrame() override;
    void Fly() override;

private:
    Vector3 _finalDirToTargetPos;
};

class Chapter_04EnemyThree : public GlidingEnemy {
public:
    Ref<SceneObject> BodyToRotate, SpawnPos;
    Curve HeightCurve, RotationCurve;  // of its body over a dive, the latter in degrees
    float TimeToHang = 0.4f;           // nose up, before it dives
    float TimeForFirstShoot = 0.5f, TimeToShoot = 0.5f;  // from the dive's beginning, and then on
    float MaxAngleToShoot = 60;                          // between its way and the target's place
    float WallHitedSpeed = 4;     // back towards the middle, after a dive into the outer wall ...
    float WallHitedTimer = 0.7f;  // ... for so many seconds
    Template<::Ch_04EnemyThreeBullet> Ch_04EnemyThreeBullet;

    bool HasHitWall() const { return WallHit; }
    void SetMovementSpeed(float speed);
    void StartMoveBack() { _moveBack = true; }
    void StopMoveBack() { _moveBack = false; }

    void Move() override;
    void Attack() override;  // the dive
    void StopAttack() override;

    void InstantiateBullet(Vector3 from, Vector3 target);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

private:
    void Dip();
    void Recover();
    void ShootAhead();

    bool WallHit = false, _moveBack = false;
    float _wallHitedTimer = 0;         // until it has recovered
    float _timeSinceCurveStarted = 0;  // of the dive
    float _timeToShoot = 0;
};
