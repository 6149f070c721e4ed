// A drill tower: beams that sweep all round, little Drills, and a ring of shots. In between it digs
// itself in and comes up under somebody. The tower keeps its way in the world while the base turns
// below it.
#pragma once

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
    bool DrillFinished = false;  // is below
    bool AtPosition = false;     // has come up again

    void SetTarget(SceneObject* target) override;
    void StartRotate();      // the tower follows the target ...
    void StartRotateBack();  // ... and stands still, while the base turns to its heading
    bool IsAimed() const;
    bool IsInLine() const;  // tower and base
    void StartLaserAttack();
    void StopLaserAttack();  // the tower turns back to the base's heading
    void StartDrilling();
    bool IsDigging() const;              // from then on until it comes up
    bool StartIndicator(float seconds);  // of little Drills; false when enough of them live

    void Move() override;  // once, below the ground
    void Attack() override;
    void DoOnDeath() override;

    // The clips'
    void AnimationEvent_StartSmoke();
    void TurnOffCollider();
    void StopDrilling() { DrillFinished = true; }

    // Calls of the room's master.
    void SyncDrillBossTarget(int targetsView);
    void SyncDrillBossBodyRotate(bool isFollowing);
    void SyncDrillBossChargerLaser(float seconds);
    void SyncDrillBossLaserAttack(bool isFiring);
    void SyncDrillBossIndicators(Vector3 place, float seconds);
    void SyncDrillBossAttack();
    void SyncDrillBossHide(bool isHidden);
    void SyncDrillSound(Vector3 place);  // of coming up there soon
    void SyncDrullBossSound(std::string sound);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    enum class Tower { Stands, Follows, Sweeps, TurnsBack };

    void TurnTower();
    void LetDrillsOut();
    Routine FireRing();
    Routine DelayAtPos();
    Routine Whirr(bool isHeard, float delay);

    Template<DestroyedBosses> DestroyedVersion;
    Template<> LittleDrill;
    Template<Projectile> DrillBossBullet;
    Template<class DangerSign> Marker, LittleMarker;  // where it comes up, and where little ones do
    Ref<SceneObject> UpperBody, DrillTransform;
    Muzzles CircleBulletPositions;
    Ref<SceneObject> CircleSpawnPosTransform;  // holds them, and does not turn with the rest
    std::vector<Ref<SceneObject>> Lasers;
    Ref<SceneObject> LaserWays;      // the signs of the beams
    float RotationSpeed = 200;       // of the tower and of the base, in degrees a second
    float LaserSpeedRotate = 60;     // of the beams
    float DrillRotatespeed = 500;    // of the screw
    float DelayForAtPos = 1;         // seconds below its new place, under a sign
    float DelayForAttacking = 0.7f;  // from the lights of its belt to the ring of shots

    Ref<class Collider> Col;  // off while it is below
    Ref<SceneObject> _target;
    Tower tower = Tower::Stands;
    Quaternion heading;                      // of the tower, in the world
    bool _isRotatingBack = false;            // the base turns
    std::vector<Vector3> _showDestinations;  // of the next little Drills
    SoundLoop whirring, firing;
};

class DrillBossBullet : public StraightShot {};

// Of its beams.
class DrillBossLaserDamage : public ContactDamage {
protected:
    std::shared_ptr<Damage> NewDamage() const override;
};
