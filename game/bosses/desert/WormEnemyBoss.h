// Rezid, a scorpion with a lamp on its tail. It spits poison in volleys or in a fan, and lobs fire.
// After a few shots it burrows, firing once more on the way down, and comes up far from players.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/BurrowingEnemy.h"
#include "game/enemies/desert/WormBullets.h"

class WormEnemyBossBullet;

class WormEnemyBoss : public BurrowingEnemy {
public:
    WormBossAttackTypes AttackType = WormBossAttackTypes::ThreeBulletsAttack;
    int NumOfNoneHideActions = 0;        // shots since it came up
    int RandomNumOfNoneHideActions = 0;  // it burrows after this many

    void KeepFacing(SceneObject& target, float degreesPerSecond);
    void StopRotatingTowardsTarget();  // and aims at the target's current position

    void StartAttack() override;
    void StartHiding() override;
    void Move() override;    // runs once, below the ground
    void AttackAnimation();  // called by an animation event, at the shot

    // Remote calls from the master client.
    void SyncAnimAttack(int kind);
    void SyncAtackType(int kind, Vector3 destination, float angle, const Values& rotations,
                       const Values& positions);
    void SyncIsHiddenForBossWorm(bool isDiggingIn);
    void SyncWormBossMove(Vector3 position);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void ShareDigging(bool isDiggingIn) override;
    void RandomizeShotCount();
    void AimFan(Values& rotations, Values& positions) const;

    Template<::WormEnemyBossBullet> WormEnemyBossBullet;
    Template<Projectile> WormEnemyFireBullet;
    Muzzles ThreeBulletsSpawn, FourBulletsSpawn;
    Ref<SceneObject> SpawnPoint;      // for fans and fire
    int NumberOfRandomBullets = 10;   // per fan
    float AngleOfParabolBullet = 45;  // degrees

    Ref<SceneObject> _target;
    bool _isRotating = false;
    float _rotationSpeed = 0;  // degrees a second
    Vector3 _destination;      // of its shots
};

// Lands where it was aimed or at a wall on the way, and leaves a puddle there.
class WormEnemyBossBullet : public WormEnemyBullet {
public:
    float DecresseYPositionSpeedMin = 0.02f, DecresseYPositionSpeedMax = 0.03f;  // units a frame
    float RotateSpeed = 720;      // degrees a second, while it comes down
    Ref<SceneObject> RotateBody;  // the part that spins
    Template<> PoisonObject;      // the puddle

protected:
    void OnFirstFrame() override;
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
    void Land() override;
};
