// Rezid, a scorpion with a lamp on its tail. It spits poison in volleys or in a fan, lobs fire, and
// after a few shots digs itself in, with one more on the way down, and comes up far from everybody.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/BurrowingEnemy.h"
#include "game/enemies/desert/WormBullets.h"

class WormEnemyBossBullet;

class WormEnemyBoss : public BurrowingEnemy {
public:
    WormBossAttackTypes AttackType = WormBossAttackTypes::ThreeBulletsAttack;
    int NumOfNoneHideActions = 0;        // shots since it came up
    int RandomNumOfNoneHideActions = 0;  // after so many it digs itself in

    void Follow(SceneObject& target, float degreesASecond);
    void StopRotatingTowardsTarget();  // and aims at where it is now

    void StartAttack() override;
    void StartHiding() override;
    void Move() override;    // once, below the ground
    void AttackAnimation();  // the clips' moment of the shot

    // Calls of the room's master.
    void SyncAnimAttack(int kind);
    void SyncAtackType(int kind, Vector3 destination, float angle, const Values& rotations,
                       const Values& positions);
    void SyncIsHiddenForBossWorm(bool isDiggingIn);
    void SyncWormBossMove(Vector3 place);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void TellDigging(bool isDiggingIn) override;
    void DrawNumberOfShots();
    void AimFan(Values& rotations, Values& positions) const;

    Template<::WormEnemyBossBullet> WormEnemyBossBullet;
    Template<Projectile> WormEnemyFireBullet;
    Muzzles ThreeBulletsSpawn, FourBulletsSpawn;
    Ref<SceneObject> SpawnPoint;      // of fans and fire
    int NumberOfRandomBullets = 10;   // in a fan
    float AngleOfParabolBullet = 45;  // degrees

    Ref<SceneObject> _target;
    bool _isRotating = false;
    float _rotationSpeed = 0;  // degrees a second
    Vector3 _destination;      // of its shots
};

// Comes down where it was aimed at, and leaves a puddle there or at the wall on its way.
class WormEnemyBossBullet : public WormEnemyBullet {
public:
    float DecresseYPositionSpeedMin = 0.02f, DecresseYPositionSpeedMax = 0.03f;  // units a frame
    float RotateSpeed = 720;      // degrees a second, while it comes down
    Ref<SceneObject> RotateBody;  // which does that
    Template<> PoisonObject;      // the puddle

protected:
    void OnFirstFrame() override;
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
    void Land() override;
};
