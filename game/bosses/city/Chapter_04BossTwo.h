// Churner: a concrete mixer. It trundles about and turns to somebody. Then it pours out a fan of
// balls that burst on their way, spits one that bursts at the wall and flies back at him, or lobs
// some that roll on from where they come down.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/GlidingEnemy.h"

class Chapter_04BossTwo : public GlidingEnemy {
public:
    Ch_04BossTwoAttackTypes AttackType = Ch_04BossTwoAttackTypes::SprayedAttack;  // the last one

    void StartAttack() override;

    // The clips'
    void WindUpSound();
    void SprayedAttack_AnimEvent();
    void WallAttack_AnimEvent();
    void ThrowAttack_AnimEvent();

    // Calls of the room's master.
    void SyncSprayedAttack();
    void SyncWallAttack(int targetView);
    void SyncThrowAttack(Vector3 place, Vector3 way);  // one ball, and whereto it rolls

private:
    bool Release();
    float Haste() const { return 1 + PercentForSpeedUpBullets / 100; }  // times a ball's own speed

    Template<class Ch_04BossTwoSprayedBullet> Ch_04BossTwoSprayedBullet;
    Template<class Ch_04BossTwoWallBullet> Ch_04BossTwoWallBullet;
    Template<class Ch_04BossTwoDropedBullet> Ch_04BossTwoDropedBullet;
    Ref<SceneObject> BulletSpawnPos, BombSpawnPos;
    Muzzles SprayingBulletPos;  // the middle one first
    int MaxNumOfBombs = 4;
    float DistanceFromBombs = 2.5f;       // between the places where they come down
    float LessSpeedInPercent = 25;        // by which the fan's middle ball is slower
    float PercentForSpeedUpBullets = 15;  // by which its others are faster
    bool StrongerVersion = false;         // whose balls and pieces all are
};
