// A world on the stage map: its stages stand along a road of stones.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/Enumerations.h"

class BuiltMesh;
class PathCreator;
class StageOnMap;
class TilePathOnMap;

struct StageData {
    int OrderNumber = 0;  // of its chapter
    std::string StageName, StageDescription;
    int NumberOfLevels = 0, NumberOfBosses = 0;
    ::StageType StageType = ::StageType::Regular;
};
struct StageOnMapDataHolder {
    std::vector<StageData> StageDatas;  // in order along the road
};

class WorldOnMap : public Component {
public:
    Template<TilePathOnMap> PathSpritePrefab;
    Template<StageOnMap> StageSpritePrefab;
    Ref<class PathCreator> PathCreator;
    float Spaceing = 0.3f, Resolution = 1;
    StageOnMapDataHolder StagesInfoHolder;
    Ref<SceneObject> PathParent;    // of stones and stages
    Ref<SceneObject> BezierParent;  // of the road's points
    int WorldID = 0;
    std::vector<Ref<SceneObject>> AllBezierPoints;

    void PathAndStageCreator();
    void DeleteAllStageAndPathChilder();

private:
    void PlacePoints();
    void LayStones(const std::vector<Vector3>& points, int leadsTo);

    Ref<BuiltMesh> ground;  // the road's surface, below its stones
    float groundWidth = 1.2f;
};
