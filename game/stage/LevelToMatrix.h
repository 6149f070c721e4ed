// The arena as a grid of tiles of one unit: what stands where, and where grid walkers may step.
// Rows run along z and columns along x, from the start pivot on.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "game/Enumerations.h"

struct MatrixObject {
    Ref<SceneObject> object;
    int Row = -1, Column = -1;
};

struct Tile {
    int row = 0, col = 0;
    bool operator==(const Tile&) const = default;
};

class LevelToMatrix : public Component {
public:
    static inline Ref<LevelToMatrix> Instance;

    Ref<SceneObject> StartPosition, EndPosition;  // the arena's corners

    void InitializeMatrix();  // once
    bool CheckIfTileAvailable(int row, int col, OverObstacleMove isOverObsticle) const;
    const std::vector<std::vector<ObjectsOnScene>>& GetMatrix() const { return _matrix; }
    Vector3 GetMatrixTransformation(int row, int col) const;  // the tile's middle
    std::vector<SceneObject*> GetObjectsNearGate(int offset) const;
    void PrintMatrix() const;
    Tile TileAt(Vector3 place) const;

protected:
    void OnCreate() override;
    void OnFirstFrame() override { InitializeMatrix(); }

private:
    void Place(const char* tag, ObjectsOnScene kind);
    void BlockWaysNearGate();

    int _row = 0, _column = 0;
    std::vector<std::vector<ObjectsOnScene>> _matrix;
    std::vector<std::vector<MatrixObject>> _matrixObjects;
    bool _isInitialized = false;
};
