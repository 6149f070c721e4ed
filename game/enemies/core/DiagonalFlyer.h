// Enemies that fly along diagonals and bounce off the outer walls like balls.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyTask.h"

class DiagonalFlyer : public NonMatrixMovingEnemies {
public:
    float RayDistance = 1;  // distance from a wall at which it turns

    virtual void SetDirection(int diagonal);  // 0 to 3; 1 and 2 lead towards the room's start
    void Move() override;

protected:
    void OnFrame() override;
    virtual void OnBounce() {}

    bool _outofBounds = false;  // died from leaving the arena
};

// Never ends, and keeps its direction when the tree is interrupted.
class DiagonalTask : public EnemyTask<DiagonalFlyer> {
    void OnStart() override { enemy->StartMove(); }
    TaskStatus OnTick() override { return TaskStatus::Running; }
    bool MustResume() const override { return true; }
};
