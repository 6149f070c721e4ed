// Enemies that think in tiles: they choose one and walk to its middle.
#pragma once

#include "engine/ways/Ways.h"
#include "game/combat/EnemyBehavior.h"
#include "game/stage/LevelToMatrix.h"

class Agent;

// The eight steps from one tile to the next: (1, 0) is a row further, (0, 1) a column.
class EnumToMovementDirectionCovertor {
public:
    static Vector2 GetMovementDirection(int index);
};

class MatrixMovingEnemies : public EnemyBehavior {
public:
    bool PathIsInvalid = false;
    Vector3 Destination;
    float Haste = 1;  // times its usual speed

    // Some tiles in a random direction, up to the first blocked one.
    Vector3 CalculateDestination(int tilesToMoveMin, int tilesToMoveMax,
                                 OverObstacleMove isOverObstacle);
    // As far as it goes in that direction.
    Vector3 CalculateDestination(Vector2 direction, OverObstacleMove isOverObstacle);
    Vector3 CalculateJumpDestination(int tilesToJumpMin, int tilesToJumpMax,
                                     OverObstacleMove isOverObstacle);
    // The step from which the way to the target is shortest.
    Vector2 CalculateDirectionNormal(SceneObject& target, OverObstacleMove isOverObstacle);
    // Towards the target until level with it, where the last turn is made.
    Vector3 CalculateChase(SceneObject& target, int mostTiles, OverObstacleMove isOverObstacle);
    static bool CheckAvailableForBombDestination(Vector3 destination,
                                                 OverObstacleMove isOverObstacle);
    void SetMovementDirection(EnemyMovementDirection movementDirection) {
        _movementDirection = movementDirection;
    }
    virtual void SetDestination(Vector3 destination);
    void SetRotationSpeed(float degreesASecond);  // of its agent
    Vector3 GetDestination() const { return Destination; }

    void StartMove() override;
    void StopMove() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    bool IsMoving() const override;  // with an agent, as long as that does

    Ref<Agent> agent;

private:
    bool Walk(Vector2 step, int tiles, OverObstacleMove isOverObstacle);
    bool Walk(int direction, int tiles, OverObstacleMove isOverObstacle) {
        return Walk(EnumToMovementDirectionCovertor::GetMovementDirection(direction), tiles,
                    isOverObstacle);
    }
    Vector3 ChosenPlace() const;
    Tile OwnTile() const;

    EnemyMovementDirection _movementDirection = EnemyMovementDirection::NormalMove;
    Tile chosen;  // last
    float agentSpeed = -1;
};

// Enemies that fly, jump or stand.
class NonMatrixMovingEnemies : public EnemyBehavior {
public:
    virtual void SetTarget(SceneObject*) {}
    static bool CheckAvailableForBombDestination(Vector3 destination,
                                                 OverObstacleMove isOverObstacle) {
        return MatrixMovingEnemies::CheckAvailableForBombDestination(destination, isOverObstacle);
    }
};

// Can be hit and dies, and does nothing else.
class EmptyEnemyBehaviour : public EnemyBehavior {
protected:
    void OnFirstFrame() override {}
};
