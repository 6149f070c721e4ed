// Rat: one of Chief Hydrant's boys. It never stands still: it scurries to and fro, and now and then
// it raises its tail and runs at a player.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class Chapter_04EnemySmallRatForMainBoss : public NonMatrixMovingEnemies {
public:
    void SetNewPos(Vector3 target, bool isAttack);  // runs towards the target and past it
    bool IsStuck() const;

    void Move() override;

private:
    bool HasClearPath() const;  // just ahead

    float _rotationSpeed = 540;  // degrees a second
    float TimeToAim = 0.3f;      // seconds with its tail up before it runs at a player

    Vector3 _dir;
    float aimTimeLeft = 0;  // seconds
};
