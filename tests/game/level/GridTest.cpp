#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/navigation/Navigation.h"
#include "game/stage/LevelToMatrix.h"

static SceneObject* Put(const char* name, Vector3 position, float yaw = 0,
                        const char* tag = "Untagged") {
    SceneObject* object = Scenes::NewObject(name);
    object->tag = tag;
    object->SetPosition(position);
    object->SetRotation(Quaternion::Euler(0, yaw, 0));
    return object;
}

TEST_CASE("A wall's yaw determines which tile it covers") {
    struct Case {
        float yaw;
        Tile tile;
    };
    for (Case c : {Case{0, {3, 2}}, Case{45, {3, 2}}, Case{90, {2, 2}}, Case{180, {2, 1}},
                   Case{270, {3, 1}}}) {
        StartOver();
        Put("StartPositionPivot", {1, 0, -5});
        Put("EndPositionPivot", {7, 0, 5});
        Put("wall", {3, 0, -2}, c.yaw, "Walls");
        auto* grid = Scenes::NewObject("grid")->Add<LevelToMatrix>();
        grid->InitializeMatrix();
        for (int row = 0; row < 10; ++row)
            for (int col = 0; col < 6; ++col)
                CHECK(grid->CheckIfTileAvailable(row, col, OverObstacleMove::Yes) !=
                      (Tile{row, col} == c.tile));
    }
    StartOver();
}

TEST_CASE("Obstacles block only enemies that can't cross them; water and the outside block all") {
    StartOver();
    Put("StartPositionPivot", {0, 0, 0});
    Put("EndPositionPivot", {4, 0, 4});
    Put("stone", {1, 0, 1}, 0, "Obstacle");
    Put("stone", {2, 0, 2}, 0, "Obstacle");
    Put("pond", {2, 0, 2}, 0, "Water");
    Put("far away", {9, 0, 9}, 0, "Walls");  // skipped and logged
    Put("farther", {1e30f, 0, -1e30f}, 180, "Walls");
    auto* grid = Scenes::NewObject("grid")->Add<LevelToMatrix>();
    grid->InitializeMatrix();
    CHECK(grid->CheckIfTileAvailable(1, 1, OverObstacleMove::Yes));
    CHECK_FALSE(grid->CheckIfTileAvailable(1, 1, OverObstacleMove::No));
    CHECK_FALSE(grid->CheckIfTileAvailable(2, 2, OverObstacleMove::Yes));  // water wins
    for (Tile outside : {Tile{-1, 0}, Tile{0, -1}, Tile{4, 0}, Tile{0, 4}})
        CHECK_FALSE(grid->CheckIfTileAvailable(outside.row, outside.col, OverObstacleMove::Yes));
    CHECK(grid->GetMatrixTransformation(1, 3) == Vector3{3.5f, 0, 1.5f});
    CHECK(grid->TileAt({3.4f, 0, 1.6f}) == Tile{1, 3});
    CHECK(grid->GetObjectsNearGate(2).size() == 1);
    CHECK(grid->GetObjectsNearGate(0).empty());
    StartOver();
}

TEST_CASE("A stone near the gate blocks its own tile of the navmesh and no other") {
    struct Case {
        float yaw;
        Tile tile;
    };
    for (Case c : {Case{0, {2, 2}}, Case{90, {1, 2}}, Case{180, {1, 1}}, Case{270, {2, 1}}}) {
        StartOver();
        Put("StartPositionPivot", {0, 0, 0});
        Put("EndPositionPivot", {4, 0, 4});
        auto* ground = Put("Ground", {2, 0, 2})->Add<NavSurface>();
        ground->size = {4, 4};
        ground->walkerWidth = 0.1f;
        Put("stone", {2, 0, 2}, c.yaw, "Obstacle");
        auto* grid = Scenes::NewObject("grid")->Add<LevelToMatrix>();
        AdvanceFrames(2);
        for (Tile tile : {Tile{1, 1}, Tile{1, 2}, Tile{2, 1}, Tile{2, 2}}) {
            Vector3 middle = grid->GetMatrixTransformation(tile.row, tile.col);
            bool isFree =
                Distance(Navigation::NearestPoint(middle).value_or(Vector3{}), middle) < 0.1f;
            CHECK(isFree != (tile == c.tile));
        }
    }
    StartOver();
}
