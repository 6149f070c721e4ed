// Croaker: a toad under a drain cover. It hops about, leaving a poisonous puddle wherever it lands,
// and spits bubbles of chewing gum: one after another, or a few at once that lie there for a while
// before they burst.
#pragma once

#include "engine/SceneObject.h"
#include "game/Enumerations.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/Leap.h"

class Chapter_04BossOne : public NonMatrixMovingEnemies {
public:
    Ch_04BossOneAttackTypes AttackType = Ch_04BossOneAttackTypes::JumpAttack;

    bool HasPuddles() const;  // that have not dried up yet

    void SetTarget(SceneObject* target) override { _targetToShoot = target; }
    void StartMove() override;
    void StartAttack() override;
    void StopAttack() override;
    void Move() override;
    void Attack() override;

    // Animation events
    void Shoot_AnimEvent() { _shootOnce = true; }
    void ShootRafal_AnimEvent();

    // Remote calls from the master client
    void SyncJump(Vector3 position);
    void SyncJumpStampAttack(Vector3 position);  // leaves a puddle
    void SyncHorizontalBombAttack(Vector3 muzzle, Vector3 position, float fuse);
    void SyncVerticalBombAttack(Vector3 muzzle, Vector3 position);

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void JumpAwayFrom(const std::vector<Vector3>& positions);
    void Land();
    void PlayClip(const char* gesture);
    void TurnTo(Vector3 position);
    Vector3 ChooseImpact(float radius, float minDistance);
    void FireHorizontalBomb();

    Template<> GroundBullet;  // the puddle
    Template<Projectile> Ch_04BossOneHorizontalBullet, Ch_04BossOneVerticalBullet;
    Template<DangerSign> Indicator;  // where it will land
    Ref<SceneObject> SpawnPos;       // its mouth
    float RotateSpeed = 300;         // degrees a second
    float Gravity = -20, Height = 3;
    float TimeForNextJump = 0.5f;  // seconds on the ground before each jump
    float DistFromNextJumpPos = 3;
    int MaxNumOfJumps = 3, MaxNumOfMoves = 1;  // jumps per attack and per move
    int NumOfVerticalBombs = 4, NumOfHorizontalBombs = 4;
    float DistAroundPlayerVer = 0.8f, DistAroundPlayerHor = 1.8f;  // bombs land within this radius
    float DistForVerticalBullets = 0.5f, DistForHorizontalBullets = 1.5f;  // distance between bombs
    float TimeToExplodeNextHorizontalBomb = 0.5f;  // seconds from one burst to the next

    std::vector<Ref<SceneObject>> GroundBullets;
    Ref<SceneObject> _targetToShoot;
    std::vector<Vector3> restrictedPositions;  // where it started, and every position chosen since
    Leap leap;
    bool _shootOnce = false;  // the clip has reached the shot
};

// Bursts where it lands, at once or later. If something stops it in the air, it leaves no pieces.
class Ch_04BossOneParabolBullet : public LobbedShot {
public:
    Muzzles SpawnPositions;
    Template<Projectile> Ch_04BossOneSplitBullet;
    float TimeToExplode = 0;  // seconds

protected:
    void OnTriggerEnter(Collider* other) override { Projectile::OnTriggerEnter(other); }
    void Fly() override;
    void Land() override;

private:
    void Burst();

    bool _startTimer = false;  // lying on the ground, about to burst
};
