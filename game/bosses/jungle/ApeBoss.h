// General Vizu, who wound up all the others: rockets, a beam, a leap that shakes the ground, and
// rows of rocks. None of these comes twice in a row.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/Leap.h"
#include "game/enemies/core/MatrixMovingEnemies.h"

class ApeMountainSC;
class HomingRocket;
class VizuDestroyed;

class ApeBoss : public NonMatrixMovingEnemies {
public:
    ApeBossAttackTypes AttackType = ApeBossAttackTypes::RocketAttack;  // the last one
    bool AttackFinished = false;

    void SetTarget(SceneObject* target) override { _target = target; }
    void SetDestination(Vector3 destination) { _destination = destination; }
    void BeginAttack(ApeBossAttackTypes attackType);
    void Move() override;
    void DoOnDeath() override;

    // Told by the clips.
    void Announce();
    void CanSetMountains() { InAirForMountainJump = true; }

    // Calls of the room's master.
    void RPCForRocketAttack(int targetsView, int rocket);
    void SyncStartLaserAttackRPC();
    void SyncStopLaserAttackRPC();
    void SyncAttackIndicator(Vector3 landing);
    void SyncShockWaweAttackUP(Vector3 landing);
    void SyncMountainAttackRPC(const Values& places);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine FireRockets();
    Routine FireLaser();
    Routine LeapOntoTarget();
    Routine RaiseRocks();
    Routine GrowRing();
    void Land();
    void FollowTarget();
    void StretchBeam();
    Vector3 TargetPlace() const;
    Vector3 ToTarget() const;
    void Finish();
    void EndOrphanedAttack();

    Template<VizuDestroyed> DestroyedVizu;
    Template<HomingRocket> Rocket;
    Template<ApeMountainSC> Mountain;
    Template<> IndicatorForShockwave;
    Muzzles RocketSpawnPositions;  // three
    Ref<SceneObject> MountainSpawnPosition, LaserSpawnPosition, LaserScaleTransform, Shockvawe;
    float TimeForNextRocket = 0.35f, XZOffsetForRockets = 0.5f, YOffsetForRockets = 0.1f;
    float TimeForCharging = 1.3f, TimeForLaser = 2,
          LaserRotationSpeed = 28;  // slower than one can run
    float TimeToJumpForShockwave = 0.8f, Height = 4, Gravity = -20;
    float MaxShockwaveScale = 2.4f, SpeedUpScaleFactor = 0.12f;  // a frame
    float TimeWhenToSpawnMountain = 0.3f, AngleBetweenDirections = 24;
    float ZPosMoveFactorMin = 0.7f, ZPosMoveFactorMax = 1.1f;
    float RotationSpeed = 240;

    Ref<SceneObject> _target;
    Vector3 _destination;
    Vector3 _rocketOffset;          // from the target, of where the next one aims
    float _laserRotationSpeed = 0;  // while he aims the beam
    RoutineHandle attack, ring;
    Leap leap;
    bool _inAir = false, InAirForMountainJump = false;
};

// A rock that breaks out of the ground, hurts whom it touches, and sinks again.
class ApeMountainSC : public Component {
public:
    void SetDamage(int damage, Ref<CharacterBehavior> ape);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Ref<SceneObject> Child;  // what is seen; its template has it below the ground
    float UpSpeed = 7, DownMovementSpeed = 1.5f;
    float TimeToGoDown = 0.7f;  // seconds
    float RotationAngle = 12;   // of its random tilt

    int _damage = 0;
    Ref<CharacterBehavior> _ape;
};
