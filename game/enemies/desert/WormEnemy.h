// Sting: a worm that looks out of its hole, lobs poisonous stings at the hero, and digs its way to
// another tile.
#pragma once

#include "game/enemies/core/BurrowingEnemy.h"

class Projectile;

class WormEnemy : public BurrowingEnemy {
public:
    Ref<SceneObject> SpawnPoint;  // of its stings
    Template<Projectile> WormEnemyBullet;
    int NumberOfBullets = 3;          // a volley
    float TimeToShoot = 0.6f;         // seconds between two of them
    float AngleOfParabolBullet = 60;  // degrees
    bool AttackFinished = false;      // this volley

    void SetTarget(SceneObject* target);  // at his place now
    void Move() override;                 // once, to another tile
    void StopAttack() override;
    void Attack() override;
    void AttackMultiplayer(Vector3 destination, float angle, bool) override;

    void ShootBullet() { _startShooting = true; }  // its clip's

    void SyncWormMove(Vector3 place);
    void SyncIsHidden(bool isDiggingIn);

protected:
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void TellDigging(bool isDiggingIn) override;

    Ref<SceneObject> _target;
    Vector3 _destinationPosition;
    int CountOfBullets = 0;       // in this volley
    bool _startShooting = false;  // its crown is lit
    float _timeToShoot = 0;       // until the next sting
};
