// Bats that fly diagonally and only do damage on contact.
#pragma once

#include "engine/Template.h"
#include "game/enemies/core/DiagonalFlyer.h"

class DiagonalBat : public DiagonalFlyer {
public:
    float FoldDistance = 2;  // folds its wings this close to a wall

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

    bool _spawned = false;  // by a big one, which has already set its direction
};

// The big one. It splits into two little ones.
class Chapter_03BatEnemy : public DiagonalBat {
public:
    Template<Chapter_03LittleBatEnemy> LittleObject;
    float OffsetX = 0.5f;  // how far to each side the little ones appear

    void DoOnDeath() override;

    void SyncBatSound();

protected:
    bool SpawnsOnDeath() const override { return LittleObject && !_outofBounds; }

private:
    void OnBounce() override { Share("SyncBatSound"); }
    void SpawnLittleEnemies();
};
