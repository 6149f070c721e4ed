// Vivivu: a burning candle in a robe. She melts into the floor, flares up elsewhere and lets
// tornadoes loose. She throws drops of wax that split, breathes fire over part of the arena, and
// splits the ground: along three lines, or towards three places from which stones fly.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/GlidingEnemy.h"

class Breath;
class CrackControl;
class DangerSign;

class VivivuBoss : public GlidingEnemy {
public:
    VivivuBossAttackTypes AttackType = VivivuBossAttackTypes::OnPlayerPositionAttack;  // the latest
    bool AttackFinished = false;

    bool IsMelting() const;  // or already below the floor
    void Reappear();         // at another place

    void StartAttack() override;
    void StopAttack() override;
    void PlayDeathAnimation() override;
    void DieAnimation() override;

    // Called by animation events, on each client.
    void TurnOffBodyAndColliderAnimation();
    void InstantiateBulletAnimation(int muzzle);
    void SprayingBombAttackAnimation();
    void FireAttackAnim();
    void FireStopAnim();
    void StartLineAttack();
    void DroperAttackAnimation();
    void AttackStopAnim() { AttackFinished = true; }

    // Remote calls from the master client.
    void SyncVivivuSounds(int attack);  // plays the attack's clip and sound
    void SyncVivivuTurnOn(Vector3 position);
    void SyncVivivuRockAttack(Vector3 position);
    void SyncVivivuBombAttack(Vector3 position, Vector3 target, float wait);

private:
    void SetHidden(bool isHidden);
    Routine WaitUntilFilled(Ref<DangerSign> sign);
    Routine Appear(Ref<DangerSign> sign);
    Routine BreakOut(Vector3 position, Vector3 target, float wait);

    Template<Projectile> VivivuRegularBullet, VivivuSprayedBullet, VivivuMountainBullet;
    Template<CrackControl> _crackPrefab, _CrackPrefab;  // for the three lines, and for the stones
    Template<DangerSign> Marker, StoneWay;  // where she reappears, and the path of a stone
    Template<> VizuPortal;
    Ref<SceneObject> VivivuBody;
    Muzzles BulletSpawnPos;
    Ref<SceneObject> _SprayingBulletSpawnPos, SpawnPos;  // for the wax, and for the cracks
    Muzzles Lines;                                       // each faces along its line
    Ref<Breath> FireGameObject;
    int NumOfSprayedBullets = 4;
    float TimeToBurnUp = 0.9f;     // seconds below the floor, under a marker
    float TimeToBreakOut = 1.4f;   // seconds from the crack to the first stone
    float TimeToNextStone = 0.6f;  // must outlast a player's invulnerability after a hit

    RoutineHandle appearing;
};

// A tornado that bounces off walls.
class VivivuRegularBullet : public StraightShot {
public:
    int MaxWallHit = 3;        // ends at this many wall hits
    float RayDistance = 0.6f;  // distance from a wall at which it turns
    float _ScaleSpeed = 2;     // growth per second, as a fraction of its full size

protected:
    void OnFrame() override;
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;

private:
    void End();

    int _wallHitCount = 0;
    float size = 0;
};

// A drop of burning wax. It splits where it lands, unless it has hit a player on the way.
class SprayingBombBullet : public LobbedShot {
public:
    Template<Projectile> VivivuSprayingBullets;
    Muzzles BombPositions;

protected:
    void OnTriggerEnter(Collider* other) override { Projectile::OnTriggerEnter(other); }
    void Land() override;
};
