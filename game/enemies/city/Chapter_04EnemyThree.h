// Stuka: a paper dart that flies about, turns to the closest player and dives straight ahead,
// shooting as long as the player is in front of it. Then it backs off.
#pragma once

#include "engine/animation/Curve.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/GlidingEnemy.h"

// Starts out level, then curves down to its target point.
class Ch_04EnemyThreeBullet : public StraightShot {
public:
    float Smoothness = 8;  // how sharply it curves

    void SetPlayerDir(Vector3 position);  // call before its first frame

protected:
    void OnFirstFrame() override;
    void Fly() override;

private:
    Vector3 _finalDirToTargetPos;
};

class Chapter_04EnemyThree : public GlidingEnemy {
public:
    Ref<SceneObject> BodyToRotate, SpawnPos;
    Curve HeightCurve, RotationCurve;  // of its body during a dive; rotation in degrees
    float TimeToHang = 0.4f;           // seconds it hangs nose up before the dive
    float TimeForFirstShoot = 0.5f, TimeToShoot = 0.5f;  // to the first shot, and between shots
    float MaxAngleToShoot = 60;                          // between its heading and the target
    float WallHitedSpeed = 4;     // back towards the middle after hitting the outer wall ...
    float WallHitedTimer = 0.7f;  // ... for this many seconds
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
    void AnimateDive();
    void Recover();
    void ShootAhead();

    bool WallHit = false, _moveBack = false;
    float _wallHitedTimer = 0;         // seconds until it has recovered
    float _timeSinceCurveStarted = 0;  // seconds into the dive
    float _timeToShoot = 0;
};
