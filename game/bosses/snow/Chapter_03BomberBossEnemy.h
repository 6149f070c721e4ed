// Rovir with three barrels. He drifts about and lobs rockets around a player, from one barrel after
// the other or from all three at once, twice. Each rocket bursts into four shots.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/GlidingEnemy.h"

class DestroyedBosses;

class Chapter_03BomberBossEnemy : public GlidingEnemy {
public:
    Chapter_03BomberBossAttackTypes AttackType =
        Chapter_03BomberBossAttackTypes::RandomBulletsStraightAttack;

    void SetTarget(SceneObject* target) override;  // salvos aim at its current position
    void StartAttack() override;
    void Attack() override;
    void DoOnDeath() override;

    void EventSalvoSound();  // called by an animation event
    void SyncBomberBossParabolRocket(Vector3 from, Vector3 to, bool isStraight);

protected:
    void CheckContent(ContentReport& report) const override;

private:
    void FireAround();
    void FireSalvo();
    void Fire(const SceneObject& muzzle, Vector3 place, bool isStraight);

    Template<DestroyedBosses> DestroyedVersion;
    Template<Projectile> Chapter_03BomberBossParabolBullet;
    Muzzles RandomSpawnPositions;  // take turns
    Muzzles SpawnPositons;         // of a salvo: right, left, middle
    // These times match the clips that tip his barrels.
    float TimeToTip = 0.6f;  // from the start of an attack to its first rocket
    int MaxNumOfRandomBullets = 5;
    float TimeForDelayAfterFirstRandomBullet = 1, TimeToSpawnNextRandomBullet = 0.4f;
    float TimeToSpawnNextDiagonal = 1;     // between two salvos
    float OffsetX = 0.8f, OffsetZ = 0.8f;  // how far from the player rockets land
    float OffsetForDiagonalX = 2.4f;       // of a salvo's outer rockets, to the sides ...
    float OffsetForDiagonalZ = 1;          // ... and towards him

    Vector3 _dest, _destRight, _destForward;  // of a salvo
    int _numOfBullets = 0;                    // rockets or salvos of this attack
    float _timeToSpawnNext = 0;
};

class Chapter_03BomberBossParabolBullet : public LobbedShot {
public:
    void SetDestination(Vector3 dest, bool isStraight);  // call right after creation

protected:
    void OnTriggerEnter(Collider* other) override;
    void Land() override;

private:
    void Split();

    Muzzles BulletStraightPos, BulletDiagonalPos;
    Ref<SceneObject> RedBand, WhiteBand;  // shown if it splits straight, or diagonally
    Template<class DangerSign> DiagonalSign;
    Template<Projectile> Chapter_03BomberBossSprayingBullet;
    bool _straight = true;
    bool splits = true;
};

class Chapter_03BomberBossSprayingBullet : public StraightShot {};
