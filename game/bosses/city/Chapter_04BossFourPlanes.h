// The two planes of Twin Wings: the plump one drops poison, the slim one rams. They are the visible
// part of the boss, deal the damage and take the hits; their health is shared.
#pragma once

#include "engine/Template.h"
#include "game/combat/MatrixMovingEnemies.h"

class Projectile;

class Chapter_04BossFourPlane : public NonMatrixMovingEnemies {
public:
    // Call these in every frame until they return true. FlyTo() flies nose first, then turns to
    // `facing`; SlideTo() moves without turning.
    bool FlyTo(Vector3 position, Vector3 facing, float speed, float degreesPerSecond);
    bool SlideTo(Vector3 position, float speed);
    void Pose(std::string_view name);  // lasts until the next one; synced to the other client
    void Arm();                        // switches on the wing lights that announce shots
    void Rest();
    void ShootAhead();

    void DoOnDeath() override;
    void DieAnimation() override;
    void PlaySound_AnimEvent(std::string sound);
    void SyncSpawnCornerBullets(Vector3 position, Vector3 angles, float speed);

protected:
    void OnCreate() override;
    void OnFrame() override;

    Ref<SceneObject> _bulletSpawnPos;

private:
    Ref<class Chapter_04BossFourParent> _bossSc;
    Template<class Ch_04EBossFourPlaneOneCornerBullet> Ch_04BossFourPlaneCornerBullet;
};

class Chapter_04BossFourPlaneOne : public Chapter_04BossFourPlane {
public:
    void StartWandering();
    void Wander();  // each frame: flies from wall to wall, dropping bombs

    void PoopBoss_AnimEvent();
    void SyncPoopAttack(Vector3 position, Vector3 angles);

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void RandomizeDropTimer();

    Ref<class CapsuleCollider> _colliderForBird;
    Ref<class BoxCollider> _colliderForCircleAttack;  // covers the beam
    Ref<SceneObject> _planeOneDropBulletSpawnPos;
    Template<Projectile> Ch_04BossFourPlaneOneDropedBullet;
    float RotationSpeed = 300;  // degrees a second
    float RayDistanceFromWall = 1.5f;
    float _timeToDropPlaneOneBulletMin = 1.2f, _timeToDropPlaneOneBulletMax = 2;  // seconds
    float _timeIfCantDropBombOnPos = 0.3f;
    float _offsetX = 1.5f, _offsetZ = 2;  // no bombs this close to the walls

    Vector3 course;
    float _timeToDropPlaneOneBullet = 0;
};

class Chapter_04BossFourPlaneTwo : public Chapter_04BossFourPlane {
public:
    Routine Follow();
    Routine Dash();  // until it hits a wall or runs out of time
    bool HasHitWall() const { return WallHitedPlaneTwo; }
    Routine Recover();

    void AimFan_AnimEvent();  // when its wings light up
    void ShootFan_AnimEvent();
    void SyncPlaneTwoShooting(Vector3 muzzle, Vector3 target);

protected:
    void CheckContent(ContentReport& report) const override;

private:
    Template<class Ch_04EBossFourPlaneTwoBullet> Ch_04BossFourPlaneTwoBullet;
    float RotationSpeed = 200;                // degrees a second
    float DistanceToKeep = 3;                 // from the player it follows
    float ResetTimeForAttackPlaneTwo = 1.1f;  // seconds before each dash
    float TimeToRev = 0.7f;                   // between the wind-up and the launch, as in the clip
    float ResetAttackingTime = 2;             // longest dash, in seconds
    float _planeTwoAccelarationRate = 10;     // up to its AttackSpeed
    float RayDistanceFromWall = 1.5f;
    float WallHitedTimer = 1;    // seconds of recovery
    float MaxAngleToShoot = 50;  // between its heading and the target
    int _angleForPlaneTwoBullets = 40, _numOfBulletsForPlaneTwo = 5;  // of a fan

    Ref<SceneObject> _target;
    Vector3 aim;
    bool WallHitedPlaneTwo = false;
};
