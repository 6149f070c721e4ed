// Lays out the roads of the stage map, one world after another.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "game/Enumerations.h"
#include "game/menu/map/PathController.h"

class WorldOnMap;

class PathCreator : public Component {
public:
    struct WorldType {
        WorldMapName Type = WorldMapName::Jungle;
        Ref<WorldOnMap> World;
        Ref<SceneObject> PathStartingPosition;
    };

    PathController Path;  // of the world named below
    WorldMapName WorldNameToMakePath = WorldMapName::Jungle;
    std::vector<WorldType> AllWorldsType;

    void CreatePath();
    WorldOnMap* FindWorldOnMap() const;
    void CreatePointsForSpecifficWorld();
    void DeleteAllSegmentsAndPathPoints();
    void ChangePosition();  // to the start of the world's road

protected:
    void OnCreate() override;

private:
    const WorldType* FindWorld() const;
};
