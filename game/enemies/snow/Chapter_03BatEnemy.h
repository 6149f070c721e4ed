// Bats that fly along diagonals, bounce off the outer walls like balls, and hurt by touch alone.
#pragma once

#include "game/enemies/core/MatrixMovingEnemies.h"

class DiagonalBat : public NonMatrixMovingEnemies {
public:
    float RayDistance = 1;   // from a wall, at which it turns
    float FoldDistance = 2;  // at which it folds its wings for that

    virtual void SetDirection(int diagonal);  // 0 to 3
    void Move() override;

protected:
    void OnFrame() override;
    virtual void TellBounce() = 0;

    bool _outofBounds = false;  // has died of having left the arena
};

// Li'l Chonk.
class Chapter_03LittleBatEnemy : public DiagonalBat {
public:
    void SetSpawned() { _spawned = true; }
    void SetDirection(int diagonal) override;

    void SyncLittleBatSound();
    void SyncLittleBatEnemySpawn();

private:
    void TellBounce() override;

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
    void TellBounce() override { Share("SyncBatSound"); }
    void SpawnLittleEnemies();
};
