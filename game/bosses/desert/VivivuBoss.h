// Vivivu: a burning candle in a robe. She melts into the floor, burns up elsewhere and lets
// tornadoes loose. She throws drops of wax that split, breathes fire over a part of the arena, and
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
    VivivuBossAttackTypes AttackType = VivivuBossAttackTypes::OnPlayerPositionAttack;  // the last
    bool AttackFinished = false;

    bool IsMelting() const;  // or below the floor
    void BurnUp();           // somewhere else

    void StartAttack() override;
    void PlayDeathAnimation() override;
    void DieAnimation() override;

    // Moments of her clips, which each client plays by itself.
    void TurnOffBodyAndColliderAnimation();
    void InstantiateBulletAnimation(int muzzle);
    void SprayingBombAttackAnimation();
    void FireAttackAnim();
    void FireStopAnim();
    void StartLineAttack();
    void DroperAttackAnimation();
    void AttackStopAnim() { AttackFinished = true; }

    // Calls of the room's master.
    void SyncVivivuSounds(int attack);  // its gesture and what one hears of it
    void SyncVivivuTurnOn(Vector3 place);
    void SyncVivivuRockAttack(Vector3 place);
    void SyncVivivuBombAttack(Vector3 place, Vector3 target, float wait);

private:
    void SetHidden(bool isHidden);
    Routine UntilFilled(Ref<DangerSign> sign);
    Routine Appear(Ref<DangerSign> sign);
    Routine BreakOut(Vector3 place, Vector3 target, float wait);

    Template<Projectile> VivivuRegularBullet, VivivuSprayedBullet, VivivuMountainBullet;
    Template<CrackControl> _crackPrefab, _CrackPrefab;  // along a line, and to a place
    Template<DangerSign> Marker, StoneWay;  // where she burns up, and where a stone will fly
    Template<> VizuPortal;
    Ref<SceneObject> VivivuBody;
    Muzzles BulletSpawnPos;
    Ref<SceneObject> _SprayingBulletSpawnPos, SpawnPos;  // of the wax, and where the ground splits
    Muzzles Lines;                                       // each looks along its line
    Ref<Breath> FireGameObject;
    int NumOfSprayedBullets = 4;
    float TimeToBurnUp = 0.9f;     // seconds below the floor, under a sign
    float TimeToBreakOut = 1.4f;   // seconds from the crack to the first stone
    float TimeToNextStone = 0.6f;  // or whoever was hit would be safe from it

    RoutineHandle appearing;
};

// A tornado that bounces off walls.
class VivivuRegularBullet : public StraightShot {
public:
    int MaxWallHit = 3;        // the wall at which it ends
    float RayDistance = 0.6f;  // from a wall, where it turns
    float _ScaleSpeed = 2;     // of its whole size, a second

protected:
    void OnFrame() override;
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;

private:
    void End();

    int _wallHitCount = 0;
    float size = 0;
};

// A drop of burning wax. It splits where it comes down, unless it has hit somebody on its way.
class SprayingBombBullet : public LobbedShot {
public:
    Template<Projectile> VivivuSprayingBullets;
    Muzzles BombPositions;

protected:
    void OnTriggerEnter(Collider* other) override { Projectile::OnTriggerEnter(other); }
    void Land() override;
};
