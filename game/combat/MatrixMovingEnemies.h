// Enemies that navigate by tiles: they pick one and walk to its centre.
#pragma once

#include "engine/navigation/Navigation.h"
#include "game/combat/EnemyBehavior.h"
#include "game/stage/LevelToMatrix.h"

class Agent;

// The eight steps to a neighbouring tile: (1, 0) is the next row, (0, 1) the next column.
class EnumToMovementDirectionCovertor {
public:
    static Vector2 GetMovementDirection(int index);
};

class MatrixMovingEnemies : public EnemyBehavior {
public:
    bool PathIsInvalid = false;
    Vector3 Destination;
    float SpeedFactor = 1;  // multiplies its usual speed

    // Returns a tile a few steps away in a random direction, before the first blocked one.
    Vector3 CalculateDestination(int tilesToMoveMin, int tilesToMoveMax,
                                 OverObstacleMove isOverObstacle);
    // Returns the last free tile in that direction.
    Vector3 CalculateDestination(Vector2 direction, OverObstacleMove isOverObstacle);
    Vector3 CalculateJumpDestination(int tilesToJumpMin, int tilesToJumpMax,
                                     OverObstacleMove isOverObstacle);
    // Returns the step that leaves the shortest path to the target.
    Vector2 CalculateDirectionNormal(SceneObject& target, OverObstacleMove isOverObstacle);
    // Returns a tile that leads towards the target along one axis, at most until level with it.
    Vector3 CalculateChaseDestination(SceneObject& target, int tileLimit,
                                      OverObstacleMove isOverObstacle);
    static bool CheckAvailableForBombDestination(Vector3 destination,
                                                 OverObstacleMove isOverObstacle);
    void SetMovementDirection(EnemyMovementDirection movementDirection) {
        _movementDirection = movementDirection;
    }
    virtual void SetDestination(Vector3 destination);
    void SetRotationSpeed(float degreesPerSecond);  // of its agent
    Vector3 GetDestination() const { return Destination; }

    void StartMove() override;
    void StopMove() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    bool IsMoving() const override;  // if it has an agent: whether the agent moves

    Ref<Agent> agent;

private:
    bool ChooseTileAlong(Vector2 step, int tiles, OverObstacleMove isOverObstacle);
    bool ChooseTileAlong(int direction, int tiles, OverObstacleMove isOverObstacle) {
        return ChooseTileAlong(EnumToMovementDirectionCovertor::GetMovementDirection(direction),
                               tiles, isOverObstacle);
    }
    Vector3 ChosenPosition() const;
    Tile CurrentTile() const;

    EnemyMovementDirection _movementDirection = EnemyMovementDirection::NormalMove;
    Tile chosen;  // the last one picked
    float agentSpeed = -1;
};

// Enemies that fly, jump or stay in place.
class NonMatrixMovingEnemies : public EnemyBehavior {
public:
    virtual void SetTarget(SceneObject*) {}
    static bool CheckAvailableForBombDestination(Vector3 destination,
                                                 OverObstacleMove isOverObstacle) {
        return MatrixMovingEnemies::CheckAvailableForBombDestination(destination, isOverObstacle);
    }
};

// Can be hit and killed, and does nothing else.
class EmptyEnemyBehaviour : public EnemyBehavior {
protected:
    void OnFirstFrame() override {}
};
