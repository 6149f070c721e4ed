// Zovur Iviz, the queen of the Veze. She flies after somebody, fires five shots from her tail, and
// flings her brood off or lets it wait in the corners of the arena.
#pragma once

#include <array>

#include "game/Enumerations.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"

class QueenVezeBoss : public NonMatrixMovingEnemies {
public:
    // The last one; her first may be any swarm.
    QueenVezeAttackTypes AttackType = QueenVezeAttackTypes::BulletAttack;
    int BulletAttackCounter = 0;  // volleys since her last swarm

    bool HasBrood() const;  // so much that no more is due
    void SetTarget(SceneObject* target) override { _target = target; }
    void StartAttack() override;
    void Move() override;
    void Attack() override;

    void SyncQueenBulletAttack(const Values& places, const Values& angles);
    void SyncQueenCorners();  // shows where her brood will wait
    void SyncQueenInstantiation();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Fire();
    void FlingSwarm();
    void SpawnSwarm();
    std::array<Vector3, 4> Corners() const;  // far left, far right, near left, near right

    Template<> Swarm;
    Template<Projectile> QueenVezeBullet;
    Template<class DangerSign> Marker;  // where one of her brood will wait
    Muzzles BulletSpawnPos, CatapultPos;
    Ref<SceneObject> _SwarmParticle;
    float SmoothSpeed = 2;                  // part of the way to her wanted direction, a second
    float XSpawnPos = 1.5f, ZSpawnPos = 2;  // from the walls to where her brood waits
    float BroodHealth = 0.35f;              // part of a grown Veze's
    int MaxSwarm = 4;                       // with so many about she lets no more go
    float TimeToStrike = 0.75f;             // from the beginning of a gesture, as in her clips

    Ref<SceneObject> _target;
    Vector3 _queenVezeDir;
    float left = 0;  // until the gesture ends
};

class QueenVezeBullet : public StraightShot {};
