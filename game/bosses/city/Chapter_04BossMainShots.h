// What Chief Hydrant shoots and throws.
#pragma once

#include "game/enemies/core/ReturningShot.h"

class Spinning;

// Flies back from a wall as several smaller and faster ones, which do the same at the next wall.
class Ch_04BossMainSplitBullet : public StraightShot {
public:
    float RayDist = 0.4f;         // from the wall
    int SplitNum = 0;             // how often it has split
    Template<Projectile> Piece;   // one like this
    Muzzles _spawnPos;            // of the pieces, as it looks when it flies back
    float _speedUpInPercent = 0;  // of each of them
    float _scaleInPercent = 40;   // by which they are smaller
    Ref<Spinning> Ring;           // hurries just before the wall

protected:
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

private:
    void SplitBall();

    bool isHurrying = false;
};

// His axe. It sprays shots to its sides as long as he lives.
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
