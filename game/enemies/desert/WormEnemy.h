// Sting: a worm that looks out of its hole, lobs poisonous stings at the hero, and digs its way to
// another tile.
#pragma once

#include "game/enemies/core/MatrixMovingEnemies.h"

class Projectile;

class WormEnemy : public MatrixMovingEnemies {
public:
    Ref<SceneObject> SpawnPoint;  // of its stings
    Template<Projectile> WormEnemyBullet;
    int NumberOfBullets = 3;          // a volley
    float TimeToShoot = 0.6f;         // seconds between two of them
    float AngleOfParabolBullet = 60;  // degrees
    float BeneathGround = 1.3f;       // how deep it digs
    float HideSpeed = 5;              // of the whole way, a second
    bool AtPosition = false;          // has come up since it turned to somebody
    bool AttackFinished = false;      // this volley
    bool HideFinished = false;        // buried

    void SetTarget(SceneObject* target);  // at his place now
    void StartHiding();
    void Move() override;  // once, to another tile
    void StopAttack() override;
    void Attack() override;
    void AttackMultiplayer(Vector3 destination, float angle, bool) override;
    void DoOnDeath() override;

    // The clips'
    void ShootBullet() { _startShooting = true; }
    void HideCollider() { SetBuried(true); }
    void ShowCollider() { SetBuried(false); }

    void SyncWormMove(Vector3 place);
    void SyncIsHidden(bool isDiggingIn);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Dig();
    void SetBuried(bool isBuried);

    Ref<class Collider> Collider;  // off while it is buried
    Ref<SceneObject> _target;
    Vector3 _destinationPosition;
    int CountOfBullets = 0;       // in this volley
    bool _startShooting = false;  // its crown is lit
    float _timeToShoot = 0;       // until the next sting
    bool isDown = false;          // or on its way there
    float timeToDig = 0;          // until it sinks or rises
};
