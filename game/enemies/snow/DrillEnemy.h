// Drill: a spinning top that fires all round, stands on its head to drill itself in, and comes up
// on a free tile nearby.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/stage/sound/SoundLoop.h"

// Whoever lets little Drills out.
class DrillParent {
public:
    int SpawnObjects = 0;  // that live

protected:
    virtual ~DrillParent() = default;
};

class DrillEnemy : public MatrixMovingEnemies {
public:
    Muzzles SpawnPos;
    Ref<SceneObject> SpawnPosTransform;  // holds them, and does not turn with the rest
    Ref<SceneObject> DrillTransform;     // the screw
    float DrillRotatespeed = 720;        // degrees a second
    float RotationSpeed = 200;           // of all of it, to its target
    float DelayForAtPos = 0.8f;          // seconds below its new tile, under a sign
    Template<Projectile> DrillEnemyBullet;
    Template<class DangerSign> Marker;
    bool IsSpawned = false;                 // by its parent, and has done nothing yet
    bool FirstTimeAttackIfSpawned = false;  // needs no wind-up
    bool DrillFinished = false;             // is below
    bool AtPosition = false;                // has come up again

    // Both before it joins the fight, whose mirror call is "SyncDrillEnemySpawn" with the view of
    // its parent.
    void SetDrillBoss(Ref<DrillParent> parent);
    void SetIsSpawned() { IsSpawned = true; }

    void SetTarget(SceneObject* target) { _target = target; }
    void StartDrilling();
    bool IsDigging() const;  // from then on until it comes up
    void Move() override;    // once, below the ground
    void Attack() override;
    void DoOnDeath() override;

    // The clips'
    void AttackAnimation();
    void AnimationEvent_StartSmoke();
    void TurnOffCollider();
    void StopDrilling() { DrillFinished = true; }

    void SyncDrillEnemyAttack();
    void SyncDrillSound(std::string sound, Vector3 place);
    void SyncHpBarShowHide(bool isShown);
    void SyncDrillEnemySpawn(int parentView);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Fire();
    Routine DelayAtPos();
    Routine Whirr(bool isHeard, float delay);

    Ref<class Collider> Col;  // off while it is below
    Ref<SceneObject> _target;
    Ref<DrillParent> _drillBossSC;
    SoundLoop whirring;
};

class DrillEnemyBulet : public StraightShot {};
