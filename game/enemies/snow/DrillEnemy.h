// Drill: a spinning top that fires in all directions, stands on its head to drill itself in, and
// surfaces on a free tile nearby.
#pragma once

#include "engine/SceneObject.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/stage/sound/SoundLoop.h"

// A boss that releases little Drills.
class DrillParent {
public:
    int SpawnObjects = 0;  // alive

protected:
    virtual ~DrillParent() = default;
};

class DrillEnemy : public MatrixMovingEnemies {
public:
    Muzzles SpawnPos;
    Ref<SceneObject> SpawnPosTransform;  // parent of the muzzles; doesn't turn with the rest
    Ref<SceneObject> DrillTransform;     // the screw
    float DrillRotatespeed = 720;        // degrees a second
    float RotationSpeed = 200;           // of the whole enemy, towards its target
    float DelayForAtPos = 0.8f;          // seconds below its new tile, while a sign marks it
    Template<Projectile> DrillEnemyBullet;
    Template<class DangerSign> Marker;
    bool IsSpawned = false;                 // by its parent, and hasn't done anything yet
    bool FirstTimeAttackIfSpawned = false;  // fires its first shots without a wind-up
    bool DrillFinished = false;             // is underground
    bool AtPosition = false;                // has surfaced

    // Call both before JoinFight, whose mirror call must be "SyncDrillEnemySpawn" with the parent's
    // view ID.
    void SetDrillBoss(Ref<DrillParent> parent);
    void SetIsSpawned() { IsSpawned = true; }

    void SetTarget(SceneObject* target) { _target = target; }
    void StartDrilling();
    bool IsDigging() const;  // from StartDrilling until it surfaces
    void Move() override;    // surfaces on another tile
    void Attack() override;
    void DoOnDeath() override;

    // Called by the animations.
    void AttackAnimation();
    void AnimationEvent_StartSmoke();
    void TurnOffCollider();
    void StopDrilling() { DrillFinished = true; }

    void SyncDrillEnemyAttack();
    void SyncDrillSound(std::string sound, Vector3 position);
    void SyncHpBarShowHide(bool isShown);
    void SyncDrillEnemySpawn(int parentView);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Fire();
    Routine DelayAtPos();
    Routine SetWhirring(bool isOn, float delay);

    Ref<class Collider> Col;  // disabled while it is underground
    Ref<SceneObject> _target;
    Ref<DrillParent> _drillBossSC;
    SoundLoop whirringSound;
};

class DrillEnemyBulet : public StraightShot {};
