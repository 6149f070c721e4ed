// The simplest enemies: three are driven by their own State, one by two small tasks.
#pragma once

#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "game/combat/MatrixMovingEnemies.h"

class Agent;
class Projectile;

// Calls both Move and Attack in every frame; its State decides which of them does something.
class SelfDriven : public NonMatrixMovingEnemies {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

    Ref<Agent> agent;
};

// Stalks the hero, and now and then swoops down on his position. On contact it stays and bites.
class AirEnemy : public SelfDriven {
public:
    void Move() override;
    void Attack() override;

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void OnTriggerExit(Collider* other) override;

private:
    void Approach(Vector3 position, Vector3 direction);
    void Swoop();
    void EndSwoop();
    void Bite();

    float SmoothnessRotationToPlayer = 240;  // degrees a second
    // Seconds. Each counts down, and is then restored from its `reset` copy below.
    float StartHowering = 0.8f, HowerTime = 2, HoverDuration = 0.9f, DamageTimer = 0.8f;
    Template<class DangerSign> Marker;  // marks the target of a swoop

    float _startHoweringReset = 0, _resetHowerTime = 0, _resetAttackingDuration = 0,
          _damageTimerReset = 0, _resetSpeed = 0;
    int _damage = 0;
    bool _attack = false;  // a swoop is about to begin
    Vector3 _targetPositionWhenAttacking, _targetRotationWhenAttacking;
    Ref<DangerSign> marker;
};

// Flies to a random position, turns to the hero and fires for a while.
class AirEnemyHelicopter : public SelfDriven {
public:
    void Move() override;
    void Attack() override;

protected:
    void OnFirstFrame() override;

private:
    void Shoot();

    float RandomXMin = 1.5f, RandomXMax = 9.5f, RandomYMin = -4, RandomYMax = 8;  // x and z
    float RotateSpeed = 200;  // degrees a second
    // Seconds. These count down, too.
    float TimeForNewPosition = 0.6f, TimeWhenToStartAttacking = 0.4f, AttackDuration = 1.6f;
    Ref<SceneObject> BulletSpawnPosition;
    Template<Projectile> TankBulletPrefab;

    float _resetTimeForNewPos = 0, _resetTimeWhenToStartAttacking = 0, _resetAttackDuration = 0,
          _timeBetweenEachBullet = 0, _timeBetweenEachBulletReset = 0;
    Vector3 _newPosition, _newRotatePosition, _newRotateTowardsPlayerPosition, _targetDirection;
    bool _canMove = false, _canRotate = false, _setTargetDir = false;
};

// Like a rook: along one axis until level with the target, then along the other.
class RightAngleChase {
public:
    Vector3 Next(Vector3 from, Vector3 target);

private:
    bool isVertical = false;  // along z
};

class Buggy : public NonMatrixMovingEnemies {
public:
    float DistanceBeforeAttack = 2.2f;

    void Move() override;
    void Attack() override;
    void SetTarget(SceneObject* target) override { _target = target; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<Agent> agent;
    Ref<SceneObject> _target;
    RightAngleChase chase;
};

class BuggyEnemyOld : public SelfDriven {
public:
    void Move() override;
    void Attack() override;

private:
    float Distance = 2;  // within which it stops and turns to the hero
    RightAngleChase chase;
};
