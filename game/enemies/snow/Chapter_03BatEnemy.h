// Bats that fly along diagonals and hurt by touch alone.
#pragma once

#include "game/enemies/core/DiagonalFlyer.h"

class DiagonalBat : public DiagonalFlyer {
public:
    float FoldDistance = 2;  // from a wall, at which it folds its wings

    void Move() override;
};

// Li'l Chonk.
class Chapter_03LittleBatEnemy : public DiagonalBat {
public:
    void SetSpawned() { _spawned = true; }
    void SetDirection(int diagonal) override;

    void SyncLittleBatSound();
    void SyncLittleBatEnemySpawn();

private:
    void OnBounce() override;

    bool _spawned = false;  // by a big one, which has sent it on its way
};

// The big one, of which two little ones are left.
class Chapter_03BatEnemy : public DiagonalBat {
public:
    Template<Chapter_03LittleBatEnemy> LittleObject;
    float OffsetX = 0.5f;  // of each little one, to its side

    void DoOnDeath() override;

    void SyncBatSound();

protected:
    bool LeavesOthers() const override { return LittleObject && !_outofBounds; }

private:
    void OnBounce() override { Share("SyncBatSound"); }
    void SpawnLittleEnemies();
};
