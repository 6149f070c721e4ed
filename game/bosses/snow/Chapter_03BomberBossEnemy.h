// Rovir with three barrels. He drifts about, and lobs rockets around somebody that burst into four
// shots each: one barrel after the other, or all three at once, twice.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/GlidingEnemy.h"

class DestroyedBosses;

class Chapter_03BomberBossEnemy : public GlidingEnemy {
public:
    Chapter_03BomberBossAttackTypes AttackType =
        Chapter_03BomberBossAttackTypes::RandomBulletsStraightAttack;

    void SetTarget(SceneObject* target) override;  // a salvo is for the place where he stands now
    void StartAttack() override;
    void Attack() override;
    void DoOnDeath() override;

    void EventSalvoSound();  // his clip's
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
    // The clips tip his barrels at these times.
    float TimeToTip = 0.6f;  // from the beginning of an attack to its first rocket
    int MaxNumOfRandomBullets = 5;
    float TimeForDelayAfterFirstRandomBullet = 1, TimeToSpawnNextRandomBullet = 0.4f;
    float TimeToSpawnNextDiagonal = 1;     // between two salvos
    float OffsetX = 0.8f, OffsetZ = 0.8f;  // how far from somebody rockets come down
    float OffsetForDiagonalX = 2.4f;       // of a salvo's outer rockets, to the sides ...
    float OffsetForDiagonalZ = 1;          // ... and towards him

    Vector3 _dest, _destRight, _destForward;  // of a salvo
    int _numOfBullets = 0;                    // rockets or salvos of this attack
    float _timeToSpawnNext = 0;
};

class Chapter_03BomberBossParabolBullet : public LobbedShot {
public:
    void SetDestination(Vector3 dest, bool isStraight);  // right after the creation

protected:
    void OnTriggerEnter(Collider* other) override;
    void Land() override;

private:
    void Split();

    Muzzles BulletStraightPos, BulletDiagonalPos;
    Ref<SceneObject> RedBand, WhiteBand;  // of one that splits straight, and slantwise
    Template<class DangerSign> DiagonalSign;
    Template<Projectile> Chapter_03BomberBossSprayingBullet;
    bool _straight = true;
    bool splits = true;
};

class Chapter_03BomberBossSprayingBullet : public StraightShot {};
