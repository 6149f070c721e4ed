#include "game/menu/map/WorldOnMap.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/rendering/BuiltMesh.h"
#include "game/menu/map/PathCreator.h"
#include "game/menu/map/RoadMesh.h"
#include "game/menu/map/StageOnMap.h"
#include "game/menu/map/TilePathOnMap.h"

DESCRIBE(StageData, void, OrderNumber, StageName, StageDescription, NumberOfLevels, NumberOfBosses,
         StageType)
DESCRIBE(StageOnMapDataHolder, void, StageDatas)
DESCRIBE(WorldOnMap, Component, PathSpritePrefab, StageSpritePrefab, PathCreator, Spaceing,
         Resolution, StagesInfoHolder, PathParent, BezierParent, WorldID, AllBezierPoints, ground,
         groundWidth)

void WorldOnMap::PathAndStageCreator() {
    PlacePoints();
    const PathController& path = PathCreator->Path;
    std::vector<Vector3> road;
    for (int segment = 0; segment < path.NumSegments(); ++segment) {
        const StageData& stage = StagesInfoHolder.StageDatas.at(size_t(segment));
        StageOnMap* marker =
            Create(StageSpritePrefab, path[3 * (segment + 1)], {}, PathParent.Get());
        marker->StageInfoData = stage;
        std::vector<Vector3> points =
            path.CalculateEvenlySpacedPoints(Spaceing, segment, path[3 * segment], Resolution);
        LayStones(points, stage.OrderNumber);
        road.insert(road.end(), points.begin(), points.end());
    }
    if (!ground) return;
    road.push_back(path[path.NumPoints() - 1]);
    for (Vector3& place : road) place = ground->object->ToLocal(place);
    ground->mesh = MakeRoad(road, groundWidth);
}

void WorldOnMap::PlacePoints() {
    for (auto& point : std::exchange(AllBezierPoints, {}))
        if (point) point->DestroyNow();
    const PathController& path = PathCreator->Path;
    for (int i = 0; i < path.NumPoints(); ++i) {
        SceneObject* point =
            Scenes::NewObject(i % 3 == 0 ? "AnchorPoint" : "ControlPoint", BezierParent.Get());
        point->SetPosition(path[i]);
        AllBezierPoints.push_back(point);
    }
}

void WorldOnMap::LayStones(const std::vector<Vector3>& points, int leadsTo) {
    for (size_t i = 0; i < points.size(); ++i) {
        Vector3 direction;
        if (i + 1 < points.size()) direction += points[i + 1] - points[i];
        if (i > 0) direction += points[i] - points[i - 1];
        TilePathOnMap* stone =
            Create(PathSpritePrefab, points[i], Quaternion::Look(direction), PathParent.Get());
        stone->object->SetLocalScale(Vector3::One() * 0.4f);
        stone->TileOrderNumber = leadsTo + 1;
    }
}

void WorldOnMap::DeleteAllStageAndPathChilder() {
    for (SceneObject* child : std::vector(PathParent->Children())) child->DestroyNow();
}
