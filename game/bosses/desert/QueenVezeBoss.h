// Zovur Iviz, the queen of the Veze. She flies after a player, fires five shots from her tail, and
// flings out her brood or leaves it waiting in the corners of the arena.
#pragma once

#include <array>

#include "engine/SceneObject.h"
#include "game/Enumerations.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"

class QueenVezeBoss : public NonMatrixMovingEnemies {
public:
    // Her latest attack. Starts as a volley, so that her first swarm can be of either kind.
    QueenVezeAttackTypes AttackType = QueenVezeAttackTypes::BulletAttack;
    int BulletAttackCounter = 0;  // volleys since her last swarm

    bool HasFullBrood() const;  // at least MaxSwarm are alive
    void SetTarget(SceneObject* target) override { _target = target; }
    void StartAttack() override;
    void Move() override;
    void Attack() override;

    void SyncQueenBulletAttack(const Values& positions, const Values& angles);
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
    float SmoothSpeed = 2;                  // fraction of the turn to her new heading, per second
    float XSpawnPos = 1.5f, ZSpawnPos = 2;  // distance of the waiting brood from the walls
    float BroodHealth = 0.35f;              // fraction of a regular Veze's health
    int MaxSwarm = 4;                       // spawns no more while this many are alive
    float TimeToStrike = 0.75f;             // seconds into a gesture, as timed in her clips

    Ref<SceneObject> _target;
    Vector3 _queenVezeDir;
    float timeLeft = 0;  // seconds until the gesture takes effect
};

class QueenVezeBullet : public StraightShot {};
