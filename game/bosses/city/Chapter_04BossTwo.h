// Churner: a concrete mixer. It trundles about and turns to face a player. Then it pours out a fan
// of balls that burst in flight, spits one that bursts at the wall and sends its pieces back at the
// player, or lobs some that roll on after landing.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/GlidingEnemy.h"

class Chapter_04BossTwo : public GlidingEnemy {
public:
    Ch_04BossTwoAttackTypes AttackType = Ch_04BossTwoAttackTypes::SprayedAttack;  // last used

    void StartAttack() override;

    // Animation events
    void WindUpSound();
    void SprayedAttack_AnimEvent();
    void WallAttack_AnimEvent();
    void ThrowAttack_AnimEvent();

    // Remote calls from the master client
    void SyncSprayedAttack();
    void SyncWallAttack(int targetView);
    void SyncThrowAttack(Vector3 position, Vector3 direction);  // one ball, which then rolls

private:
    bool Release();
    float BallSpeedFactor() const { return 1 + PercentForSpeedUpBullets / 100; }

    Template<class Ch_04BossTwoSprayedBullet> Ch_04BossTwoSprayedBullet;
    Template<class Ch_04BossTwoWallBullet> Ch_04BossTwoWallBullet;
    Template<class Ch_04BossTwoDropedBullet> Ch_04BossTwoDropedBullet;
    Ref<SceneObject> BulletSpawnPos, BombSpawnPos;
    Muzzles SprayingBulletPos;  // the middle one first
    int MaxNumOfBombs = 4;
    float DistanceFromBombs = 2.5f;       // between their landing points
    float LessSpeedInPercent = 25;        // how much slower the fan's middle ball is
    float PercentForSpeedUpBullets = 15;  // how much faster its other balls are
    bool StrongerVersion = false;         // all its balls and pieces are faster
};
