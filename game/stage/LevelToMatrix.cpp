#include "game/stage/LevelToMatrix.h"

#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/navigation/Navigation.h"
#include "game/combat/Parameters.h"
#include "game/services/InTutorial.h"

DESCRIBE(LevelToMatrix, Component)

void LevelToMatrix::OnCreate() {
    if (!Instance) Instance = this;
}

void LevelToMatrix::InitializeMatrix() {
    if (_isInitialized) return;
    StartPosition = Scenes::Find("StartPositionPivot");
    EndPosition = Scenes::Find("EndPositionPivot");
    if (!StartPosition || !EndPosition)
        return LogError("the level needs a StartPositionPivot and an EndPositionPivot");
    _isInitialized = true;
    Vector3 size = EndPosition->Position() - StartPosition->Position();
    _row = int(std::abs(size.z));
    _column = int(std::abs(size.x));
    _matrix.assign(size_t(_row),
                   std::vector<ObjectsOnScene>(size_t(_column), ObjectsOnScene::None));
    _matrixObjects.assign(size_t(_row), std::vector<MatrixObject>(size_t(_column)));
    MarkTiles("Walls", ObjectsOnScene::Wall);
    MarkTiles("Obstacle", ObjectsOnScene::Obstacle);
    MarkTiles("Water", ObjectsOnScene::Water);
    if (!IsInTutorial()) BlockPathsNearGate();
}

// Enters the objects with this tag into the grid. An object's pivot is at a corner of its tile; the
// yaw tells which one.
void LevelToMatrix::MarkTiles(const char* tag, ObjectsOnScene kind) {
    Vector3 start = StartPosition->Position();
    for (SceneObject* object : Scenes::FindAllByTag(tag)) {
        Vector3 position = object->Position();
        // Floats, because the rows and columns of distant objects could overflow an int.
        float row = std::trunc(std::abs(start.z - std::nearbyint(position.z)));
        float col = std::trunc(std::abs(start.x - std::nearbyint(position.x)));
        int yaw = RoundToInt(object->Rotation().EulerAngles().y);
        if (yaw == 90 || yaw == 180) --row;
        if (yaw == 180 || yaw == 270) --col;
        if (!(row >= 0 && row < float(_row) && col >= 0 && col < float(_column))) {
            LogError(object->name, " is outside the grid");
            continue;
        }
        _matrix[size_t(row)][size_t(col)] = kind;
        _matrixObjects[size_t(row)][size_t(col)] = {object, int(row), int(col)};
    }
}

void LevelToMatrix::BlockPathsNearGate() {
    for (SceneObject* object : GetObjectsNearGate(4)) {
        if (object->layer == Parameters::SpikesLayer) continue;
        NavObstacle* obstacle = object->Get<NavObstacle>();
        if (!obstacle) {
            obstacle = object->Add<NavObstacle>();
            obstacle->center = {0.5f, 0, 0.5f};  // the centre of the pivot's tile
        }
        obstacle->size.y += 0.5f;
        Navigation::Invalidate();
    }
}

bool LevelToMatrix::CheckIfTileAvailable(int row, int col, OverObstacleMove isOverObsticle) const {
    if (row < 0 || col < 0 || row >= _row || col >= _column) return false;
    ObjectsOnScene kind = _matrix[size_t(row)][size_t(col)];
    return kind == ObjectsOnScene::None ||
           (kind == ObjectsOnScene::Obstacle && isOverObsticle == OverObstacleMove::Yes);
}

Vector3 LevelToMatrix::GetMatrixTransformation(int row, int col) const {
    Vector3 start = StartPosition->Position();
    return {start.x + float(col) + 0.5f, 0, start.z + float(row) + 0.5f};
}

Tile LevelToMatrix::TileAt(Vector3 position) const {
    Vector3 start = StartPosition->Position();
    return {RoundToInt(std::abs(position.z - 0.5f - start.z)),
            RoundToInt(std::abs(position.x - 0.5f - start.x))};
}

std::vector<SceneObject*> LevelToMatrix::GetObjectsNearGate(int offset) const {
    std::vector<SceneObject*> objects;
    for (int row = std::max(_row - offset, 0); row < _row; ++row)
        for (const MatrixObject& tile : _matrixObjects[size_t(row)])
            if (tile.object) objects.push_back(tile.object.Get());
    return objects;
}

void LevelToMatrix::PrintMatrix() const {
    static constexpr const char* colors[] = {"black", "orange", "red", "blue"};
    for (size_t row = 0; row < _matrix.size(); ++row) {
        std::string line = "[" + std::to_string(row) + "]  ";
        for (ObjectsOnScene kind : _matrix[row])
            line += std::string("<color=") + colors[int(kind)] + ">" + std::string(NameOf(kind)) +
                    "</color>   ";
        LogInfo(line);
    }
}
