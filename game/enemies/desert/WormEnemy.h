// Sting: a worm that peeks out of its hole, lobs poisonous stings at the hero, and digs its way to
// another tile.
#pragma once

#include "engine/Template.h"
#include "game/enemies/core/BurrowingEnemy.h"

class Projectile;

class WormEnemy : public BurrowingEnemy {
public:
    Ref<SceneObject> SpawnPoint;  // of its stings
    Template<Projectile> WormEnemyBullet;
    int NumberOfBullets = 3;          // per volley
    float TimeToShoot = 0.6f;         // seconds between stings
    float AngleOfParabolBullet = 60;  // degrees
    bool AttackFinished = false;      // this volley is over

    void SetTarget(SceneObject* target);  // aims at the target's current position
    void Move() override;                 // surfaces on another tile
    void StopAttack() override;
    void Attack() override;
    void AttackMultiplayer(Vector3 destination, float angle, bool) override;

    void ShootBullet() { _startShooting = true; }  // called by the animation

    void SyncWormMove(Vector3 position);
    void SyncIsHidden(bool isDiggingIn);

protected:
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void ShareDigging(bool isDiggingIn) override;

    Ref<SceneObject> _target;
    Vector3 _destinationPosition;
    int CountOfBullets = 0;       // in this volley
    bool _startShooting = false;  // the animation is ready for the next sting
    float _timeToShoot = 0;       // seconds until the next sting
};
