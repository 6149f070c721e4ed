// The move of enemies that think in tiles: chooses one, and ends there or when it takes too long.
#pragma once

#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/core/MatrixMovingEnemies.h"

class WalkTask : public EnemyTask<MatrixMovingEnemies> {
public:
    EnemyMovementDirection MovementDirection = EnemyMovementDirection::NormalMove;
    int TilesToMoveMin = 2, TilesToMoveMax = 5;
    float TimeIfStuck = 4;
    float ChaseChance = 0;  // of walking towards the closest player; else anywhere

protected:
    virtual void Go(Vector3 destination) = 0;  // at the start, and on after a pause
    virtual void Halt() = 0;                   // for a pause
    virtual void Arrive() {}
    virtual float Tolerance() const = 0;

    void OnAwake() override;
    void OnStart() override;
    TaskStatus OnTick() override;
    void OnPause() override { Halt(); }
    void OnResume() override { Go(destination); }

private:
    Vector3 ChooseDestination();

    Vector3 destination;
    float timeLeft = 0;
};
