// General Vizu, who wound up all the others: rockets, a beam, a leap that shakes the ground, and
// rows of rocks. His behaviour tree picks the attacks. The master client runs them and notifies the
// other client, which plays them on its own copy.
//   ApeBoss.cpp         movement, contact damage and death
//   ApeBossAttacks.cpp  the attacks and their remote calls
//   ApeBossShots.h      his rockets and rocks
#pragma once

#include "game/Enumerations.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"

class Animator;
class ApeMountainSC;

enum class Direction { Right = 0, Left = 1, Middle = 2 };  // the side to which a rock strays

class ApeBoss : public NonMatrixMovingEnemies {
public:
    ApeBossAttackTypes AttackType = ApeBossAttackTypes::RocketAttack;  // the latest one
    bool AttackFinished = false;
    bool CanJump = false;               // has taken off
    bool InAirForMountainJump = false;  // high enough to bring rocks out of the ground
    float DistanceFromTarget = 0;       // when he began to turn towards the target
    int RocketNumbers = 0;              // in flight

    // ---- Called by his behaviour tree ----
    void SetTarget(SceneObject* target) override;
    void SetTargetAfterRocketAttack(SceneObject* target);  // aims where the target is heading
    SceneObject* GetTarget() const { return _target.Get(); }
    Vector3 GetLastTargetPos() const { return _lastTargetPosition; }
    Vector3 GetTargetDirection() const { return _targetLookRotation; }
    void SetDestinationAndLookDirection(Vector3 destination);
    void SetRotationSpeed(float degreesPerSecond) { _rotationSpeed = degreesPerSecond; }
    void SetLaserRotationSpeed(float fractionPerSecond) { _laserRotationSpeed = fractionPerSecond; }
    void StartRotate() { _isRotating = true; }
    void StopRotate() { _isRotating = false; }
    void StartLaserCharger();
    void StopLaserCharger();
    void StartLaserAttack();
    void StopLaserAttack();
    void StartAtttackIndicator();  // for the leap that follows
    void StartMountainIndicator();
    void StopMountainIndicator();
    void StartJumpInPlace() { _jumpInPlace = true; }
    void RaiseTubes();
    // Notify the other client that the attack begins.
    void SendRocketAttack();
    void SendMountainAttack();

    void CanSetMountains();  // animation event of the jump in place: the rocks may rise
    void Move() override;
    void Attack() override;
    void DoOnDeath() override;

    // ---- Remote calls from the master client ----
    void RPCForRocketAttack(int targetsView);
    void SyncStartLaserCharger(int targetsView, float rotationSpeed);
    void SyncStopLaserCharger() { StopLaserCharger(); }
    void SyncStartLaserAttackRPC(Vector3 muzzle, Vector3 forward);
    void SyncStopLaserAttackRPC();
    void SyncAttackIndicator(bool isForRocks, Vector3 landing);
    void SyncShockWaweAttackUP();
    void SyncShockWaweAttackDOWN(Vector3 position);
    void SyncMountainAttackRPC(Vector3 from, Vector3 target);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void TakeOver() override;
    void OnTriggerEnter(Collider* other) override;
    void OnDestroy() override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine JumpWithMaster();
    static void DestroyRockets();
    void Finish();

    void RocketAttack();
    bool FireNextRocket();
    void SyncRocketAttack() { _syncRocketAttack = !FireNextRocket(); }

    void ChargeLaser();
    void FaceBeamTarget();
    void ShowBeam();
    void HideBeam();
    void LaserAttack();
    void SyncLaserAttack() { AimBeam(); }
    void AimBeam();

    void ShockWaveAttack();
    void TakeOff();
    void Fly();
    void EndFlight();
    void Land(Vector3 position);
    void GrowShockwave();
    float FlightTime() const;
    void MarkLanding(Vector3 position, float seconds);

    void MountainAttack();
    void SyncMountainAttack();
    void ResetRockAttack();
    Vector3 RockDirection(float yaw) const;
    void RaiseRock(Vector3 heading, float bulge);
    void CanInstantiate(Vector3 position);     // raises a rock there, if that is inside the arena
    Vector3 WhatDirection(Vector3 direction);  // lets every second rock stray to one side

    Template<> DestroyedVizu;
    Ref<SceneObject> VizuMesh;

    Template<Projectile> ApeRocketPrefab;
    Muzzles RocketSpawnPositions;  // three
    float TimeForNextRocket = 0.35f;
    float XZOffsetForRockets = 0.2f, YOffsetForRockets = 0.1f;

    Ref<Animator> LaserEffectAnimator;
    Ref<SceneObject> LaserScaleTransform;  // the visible beam, along its up axis
    Ref<SceneObject> LaserSpawnPosition;   // the damaging part, along its forward axis
    float laserDistanceFactor = 1;         // length of the beam at scale 1

    Template<class DangerSign> IndicatorForShockwave;
    Ref<SceneObject> Shockvawe;  // a ring
    float TimeToJumpForShockwave = 0.8f, Height = 4, Gravity = -20;
    float MaxShockwaveScale = 2.4f, SpeedUpScaleFactor = 0.12f;  // per frame

    Template<ApeMountainSC> Mountain;
    Ref<SceneObject> MountainSpawnPosition, MountainAttackIndicator;
    float TimeWhenToSpawnMountain = 0.3f;
    float AngleBetweenDirections = 24;  // degrees between the middle rock and the outer ones
    float ZPosMoveFactorMin = 0.7f, ZPosMoveFactorMax = 1.1f;

    int _damage = 0;  // on contact
    Ref<SceneObject> _target;
    Vector3 _lastTargetPosition, _targetLookRotation;
    Vector3 _destination, _lookRotation;
    float _rotationSpeed = 0, _laserRotationSpeed = 0;
    bool _isRotating = false, _isLaserCharging = false, _jumpInPlace = false;

    float _resetTImeForNextRocket = 0;
    int _numberOfRockets = 0;  // fired in this volley
    Vector3 _rocketOffset;     // from the target to where the next one aims

    ApexFlight flight;
    Vector3 _positionToJump;
    Ref<DangerSign> _shockwaveTmp;  // marks the landing
    float timeToJump = 0;
    bool _inAir = false, _isShockwaveOn = false;
    float _shockwaveScale = 0;

    float _zPosOfMountain = 1, _zPosMoveFactor = 0;  // distance of the next row, and the last step
    float _currentTimeWhenToSpawnMountain = 0;
    bool _firstTimeMountainAttack = true;
    int _countingWaves = 0, _counter = 0;  // waves so far; rocks of this wave beyond the walls
    Direction _mountainDirectionAttack = Direction::Middle;
    bool _isPrevRight = false;

    bool _syncRocketAttack = false, _syncMauntainAttack = false, _syncLaserAttack = false;
};
