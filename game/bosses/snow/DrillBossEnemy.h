// A drill tower with beams that sweep all around, little Drills, and a ring of shots. In between,
// it burrows and comes up under a player. The tower keeps its heading in the world while the base
// turns below it.
#pragma once

#include "engine/SceneObject.h"
#include "game/Enumerations.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/ContactDamage.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/snow/DrillEnemy.h"

class DestroyedBosses;

class DrillBossEnemy : public NonMatrixMovingEnemies, public DrillParent {
public:
    DrillBossAttackTypes AttackType = DrillBossAttackTypes::ShootAttack;
    int MaxSpawnObjects = 3;
    bool DrillFinished = false;  // is below the ground
    bool AtPosition = false;     // has come up again

    void SetTarget(SceneObject* target) override;
    void StartRotate();      // the tower follows the target ...
    void StartRotateBack();  // ... and stands still, while the base turns to its heading
    bool IsAimed() const;
    bool IsAligned() const;  // tower and base are aligned
    void StartLaserAttack();
    void StopLaserAttack();  // the tower turns back to the base's heading
    void StartDrilling();
    bool IsDigging() const;              // from StartDrilling until it comes up
    bool StartIndicator(float seconds);  // announces little Drills; false if enough are alive

    void Move() override;  // runs once, below the ground
    void Attack() override;
    void DoOnDeath() override;

    // Called by animation events.
    void AnimationEvent_StartSmoke();
    void TurnOffCollider();
    void StopDrilling() { DrillFinished = true; }

    // Remote calls from the master client.
    void SyncDrillBossTarget(int targetsView);
    void SyncDrillBossBodyRotate(bool isFollowing);
    void SyncDrillBossChargerLaser(float seconds);
    void SyncDrillBossLaserAttack(bool isFiring);
    void SyncDrillBossIndicators(Vector3 place, float seconds);
    void SyncDrillBossAttack();
    void SyncDrillBossHide(bool isHidden);
    void SyncDrillSound(Vector3 place);  // announces that it will come up there
    void SyncDrullBossSound(std::string sound);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    enum class Tower { Stands, Follows, Sweeps, TurnsBack };

    void TurnTower();
    void ReleaseDrills();
    Routine FireRing();
    Routine DelayAtPos();
    Routine SetWhirring(bool isOn, float delay);

    Template<DestroyedBosses> DestroyedVersion;
    Template<> LittleDrill;
    Template<Projectile> DrillBossBullet;
    Template<class DangerSign> Marker, LittleMarker;  // where it comes up, and where little ones do
    Ref<SceneObject> UpperBody, DrillTransform;
    Muzzles CircleBulletPositions;
    Ref<SceneObject> CircleSpawnPosTransform;  // holds them, and does not turn with the rest
    std::vector<Ref<SceneObject>> Lasers;
    Ref<SceneObject> BeamMarkers;    // lines that show where the beams will begin
    float RotationSpeed = 200;       // of the tower and of the base, in degrees a second
    float LaserSpeedRotate = 60;     // of the beams
    float DrillRotatespeed = 500;    // of the screw
    float DelayForAtPos = 1;         // seconds below its new position, under a marker
    float DelayForAttacking = 0.7f;  // seconds from its belt lighting up to the ring of shots

    Ref<class Collider> Col;  // off while it is below
    Ref<SceneObject> _target;
    Tower tower = Tower::Stands;
    Quaternion heading;                      // of the tower, in the world
    bool _isRotatingBack = false;            // the base turns
    std::vector<Vector3> _littleDrillSpots;  // of the next little Drills
    SoundLoop whirringSound, firingSound;
};

class DrillBossBullet : public StraightShot {};

// Damage of its beams.
class DrillBossLaserDamage : public ContactDamage {
protected:
    std::shared_ptr<Damage> CreateDamage() const override;
};
