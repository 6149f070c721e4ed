#include "game/combat/MatrixMovingEnemies.h"

#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/navigation/Agent.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/stage/Roster.h"

DESCRIBE(MatrixMovingEnemies, EnemyBehavior)
DESCRIBE(NonMatrixMovingEnemies, EnemyBehavior)
DESCRIBE(EmptyEnemyBehaviour, EnemyBehavior)

Vector2 EnumToMovementDirectionCovertor::GetMovementDirection(int index) {
    static constexpr Vector2 steps[] = {{1, 0}, {-1, 0}, {0, 1},  {0, -1},
                                        {1, 1}, {1, -1}, {-1, 1}, {-1, -1}};
    return steps[index];
}

static std::pair<int, int> DirectionsOf(EnemyMovementDirection movement) {
    if (movement == EnemyMovementDirection::NormalMove) return {0, 3};
    if (movement == EnemyMovementDirection::DiagonalMove) return {4, 7};
    return {0, 7};
}

void MatrixMovingEnemies::OnFirstFrame() {
    EnemyBehavior::OnFirstFrame();
    agent = object->Get<Agent>();
}

void MatrixMovingEnemies::OnFrame() {
    EnemyBehavior::OnFrame();
    if (!agent) return;
    if (IsDead) agent->velocity = {};
    agent->isHeld = IsHeld();
    float speed = Stats()->MovementSpeed * SpeedFactor;  // MovementSpeed drops while it is slowed
    if (std::exchange(agentSpeed, speed) != speed) agent->speed = speed;
}

void MatrixMovingEnemies::StartMove() {
    EnemyBehavior::StartMove();
    if (agent) agent->isStopped = false;
}

void MatrixMovingEnemies::StopMove() {
    EnemyBehavior::StopMove();
    if (agent) agent->isStopped = true;
}

bool MatrixMovingEnemies::IsMoving() const {
    return agent ? agent->velocity.SquaredLength() > 1e-4f : EnemyBehavior::IsMoving();
}

Tile MatrixMovingEnemies::CurrentTile() const {
    return LevelToMatrix::Instance->TileAt(object->Position());
}

Vector3 MatrixMovingEnemies::ChosenPosition() const {
    return LevelToMatrix::Instance->GetMatrixTransformation(chosen.row, chosen.col);
}

// Skips tiles that other enemies are on or heading for, to keep enemies that chase the same player
// from piling up.
bool MatrixMovingEnemies::ChooseTileAlong(Vector2 step, int tiles,
                                          OverObstacleMove isOverObstacle) {
    auto isTaken = [&](Tile tile) {
        if (!Roster::Present) return false;
        return std::ranges::any_of(Roster::Present->EnemyDictionary, [&](auto& entry) {
            auto* other = dynamic_cast<MatrixMovingEnemies*>(entry.second.Get());
            return other && other != this && other->chosen == tile;
        });
    };
    Tile own = CurrentTile();
    bool hasChosen = false;
    for (int i = 1; i <= tiles; ++i) {
        Tile next{own.row + int(step.x) * i, own.col + int(step.y) * i};
        if (!LevelToMatrix::Instance->CheckIfTileAvailable(next.row, next.col, isOverObstacle))
            break;
        if (isTaken(next)) continue;
        chosen = next;
        hasChosen = true;
    }
    return hasChosen;
}

Vector3 MatrixMovingEnemies::CalculateDestination(int tilesToMoveMin, int tilesToMoveMax,
                                                  OverObstacleMove isOverObstacle) {
    auto [first, last] = DirectionsOf(_movementDirection);
    auto chooseTile = [&](int direction) {
        return ChooseTileAlong(direction, Chance().Range(tilesToMoveMin, tilesToMoveMax),
                               isOverObstacle);
    };
    // Next to a wall, the first pick is often hardly a step away.
    constexpr int maxAttempts = 8;
    chosen = CurrentTile();
    for (int attempt = 0; attempt < maxAttempts && IsAt(*object, ChosenPosition(), 1.5f);
         ++attempt) {
        bool hasChosen = chooseTile(Chance().Range(first, last + 1));
        for (int direction = first; direction <= last && !hasChosen; ++direction)
            hasChosen = chooseTile(direction);
    }
    return ChosenPosition();
}

Vector3 MatrixMovingEnemies::CalculateDestination(Vector2 direction,
                                                  OverObstacleMove isOverObstacle) {
    if (direction.SquaredLength() < 1e-10f) return object->Position();
    Tile own = chosen = CurrentTile();
    for (float i = 1;; ++i) {
        Tile next{int(std::ceil(float(own.row) + direction.x * i)),
                  int(std::ceil(float(own.col) + direction.y * i))};
        if (!LevelToMatrix::Instance->CheckIfTileAvailable(next.row, next.col, isOverObstacle))
            break;
        chosen = next;
    }
    return ChosenPosition();
}

Vector3 MatrixMovingEnemies::CalculateJumpDestination(int tilesToJumpMin, int tilesToJumpMax,
                                                      OverObstacleMove isOverObstacle) {
    auto [first, last] = DirectionsOf(_movementDirection);
    Vector2 step =
        EnumToMovementDirectionCovertor::GetMovementDirection(Chance().Range(first, last + 1));
    int columns = Chance().Range(tilesToJumpMin, tilesToJumpMax);
    int rows = Chance().Range(tilesToJumpMin, tilesToJumpMax);
    Tile own = CurrentTile();
    chosen = {own.row + rows * int(step.y), own.col + columns * int(step.x)};
    if (!LevelToMatrix::Instance->CheckIfTileAvailable(chosen.row, chosen.col, isOverObstacle))
        chosen = own;
    return ChosenPosition();
}

Vector2 MatrixMovingEnemies::CalculateDirectionNormal(SceneObject& target,
                                                      OverObstacleMove isOverObstacle) {
    Tile own = CurrentTile();
    int best = 0;
    float shortest = std::numeric_limits<float>::infinity();
    for (int direction : {0, 1, 3, 2}) {  // on a tie, the earlier one wins
        Vector2 step = EnumToMovementDirectionCovertor::GetMovementDirection(direction);
        int row = own.row + int(step.x), col = own.col + int(step.y);
        if (!LevelToMatrix::Instance->CheckIfTileAvailable(row, col, isOverObstacle)) continue;
        Vector3 from = LevelToMatrix::Instance->GetMatrixTransformation(row, col);
        float length = Navigation::Find(from, target.Position()).Length();
        if (length >= shortest) continue;
        best = direction;
        shortest = length;
    }
    return EnumToMovementDirectionCovertor::GetMovementDirection(best);
}

Vector3 MatrixMovingEnemies::CalculateChaseDestination(SceneObject& target, int tileLimit,
                                                       OverObstacleMove isOverObstacle) {
    Vector2 step = CalculateDirectionNormal(target, isOverObstacle);
    Tile own = CurrentTile(), goal = LevelToMatrix::Instance->TileAt(target.Position());
    int tiles = (goal.row - own.row) * int(step.x) + (goal.col - own.col) * int(step.y);
    if (ChooseTileAlong(step, std::clamp(tiles, 1, tileLimit), isOverObstacle))
        return ChosenPosition();
    return CalculateDestination(1, 2, isOverObstacle);
}

bool MatrixMovingEnemies::CheckAvailableForBombDestination(Vector3 destination,
                                                           OverObstacleMove isOverObstacle) {
    if (!LevelToMatrix::Instance) return true;  // scrolling levels have no tiles
    Tile tile = LevelToMatrix::Instance->TileAt(destination);
    return LevelToMatrix::Instance->CheckIfTileAvailable(tile.row, tile.col, isOverObstacle);
}

void MatrixMovingEnemies::SetRotationSpeed(float degreesPerSecond) {
    if (Agent* walker = object->Get<Agent>()) walker->turningSpeed = degreesPerSecond;
}

void MatrixMovingEnemies::SetDestination(Vector3 destination) {
    PathIsInvalid = false;
    Destination = destination;
    if (!agent) return;
    NavPath path = Navigation::Find(object->Position(), destination);
    if (path.kind == NavPath::Kind::Partial) Destination = path.corners.back();
    if (path.kind == NavPath::Kind::None) {
        Destination = object->Position();
        PathIsInvalid = true;
    }
    agent->SetDestination(Destination);
}
