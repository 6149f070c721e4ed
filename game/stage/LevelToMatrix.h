// The arena as a grid of one-unit tiles: what is on each tile, and where grid walkers may step.
// Rows run along z and columns along x, starting at the start pivot.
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

    Ref<SceneObject> StartPosition, EndPosition;  // opposite corners of the arena

    void InitializeMatrix();  // only the first call has an effect
    bool CheckIfTileAvailable(int row, int col, OverObstacleMove isOverObsticle) const;
    const std::vector<std::vector<ObjectsOnScene>>& GetMatrix() const { return _matrix; }
    Vector3 GetMatrixTransformation(int row, int col) const;  // the centre of the tile
    std::vector<SceneObject*> GetObjectsNearGate(int offset) const;
    void PrintMatrix() const;
    Tile TileAt(Vector3 position) const;

protected:
    void OnCreate() override;
    void OnFirstFrame() override { InitializeMatrix(); }

private:
    void MarkTiles(const char* tag, ObjectsOnScene kind);
    void BlockPathsNearGate();

    int _row = 0, _column = 0;
    std::vector<std::vector<ObjectsOnScene>> _matrix;
    std::vector<std::vector<MatrixObject>> _matrixObjects;
    bool _isInitialized = false;
};
