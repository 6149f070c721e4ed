// What Chief Hydrant shoots and throws.
#pragma once

#include "game/enemies/core/ReturningShot.h"

class Spinning;

// Splits at a wall into smaller, faster balls that fly back and split again at the next wall.
class Ch_04BossMainSplitBullet : public StraightShot {
public:
    float RayDist = 0.4f;         // distance from the wall at which it splits
    int SplitNum = 0;             // how many times it has split
    Template<Projectile> Piece;   // another ball of this class
    Muzzles _spawnPos;            // where the pieces start, once it faces away from the wall
    float _speedUpInPercent = 0;  // how much faster each piece is
    float _scaleInPercent = 40;   // how much smaller each piece is
    Ref<Spinning> Ring;           // spins faster just before the wall

protected:
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

private:
    void SplitBall();

    bool hasWarned = false;
};

// His axe. It sprays shots to both sides as long as he lives.
class Ch_04BossMainAxeBullet : public ReturningShot {
public:
    float _timerToShoot = 0.9f;  // seconds
    Muzzles _spawnPos;
    Template<Projectile> Ch_04BossMainAxeSprayedBullet;

protected:
    void OnFirstFrame() override;
    void Fly() override;
    void CheckContent(ContentReport& report) const override;

private:
    float _timeToShoot = 0;
};
