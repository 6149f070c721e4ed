#include "game/menu/map/PathCreator.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/menu/map/WorldOnMap.h"

DESCRIBE(PathCreator::WorldType, void, Type, World, PathStartingPosition)
DESCRIBE(PathCreator, Component, AllWorldsType)

void PathCreator::OnCreate() {
    for (const WorldType& world : AllWorldsType) {
        WorldNameToMakePath = world.Type;
        ChangePosition();
        CreatePath();
        CreatePointsForSpecifficWorld();
    }
}

const PathCreator::WorldType* PathCreator::FindWorld() const {
    auto found = std::ranges::find(AllWorldsType, WorldNameToMakePath, &WorldType::Type);
    return found == AllWorldsType.end() ? nullptr : &*found;
}

WorldOnMap* PathCreator::FindWorldOnMap() const {
    const WorldType* found = FindWorld();
    return found ? found->World.Get() : nullptr;
}

// Follows the world's points if there are as many as its stages need; otherwise runs straight to
// the right.
void PathCreator::CreatePath() {
    WorldOnMap* world = FindWorldOnMap();
    size_t stages = world ? world->StagesInfoHolder.StageDatas.size() : 0;
    if (stages == 0) {
        Path = PathController(*object);
        return;
    }
    std::vector<Vector3> points;
    for (auto& point : world->AllBezierPoints)
        if (point) points.push_back(point->Position());
    if (points.size() == world->AllBezierPoints.size() && points.size() == 3 * stages + 1) {
        Path = PathController(std::move(points));
        return;
    }
    world->AllBezierPoints.clear();
    Path = PathController(*object, int(stages) + 1);
}

void PathCreator::CreatePointsForSpecifficWorld() {
    if (WorldOnMap* world = FindWorldOnMap()) world->PathAndStageCreator();
}
void PathCreator::DeleteAllSegmentsAndPathPoints() {
    if (WorldOnMap* world = FindWorldOnMap()) world->DeleteAllStageAndPathChilder();
}

void PathCreator::ChangePosition() {
    const WorldType* world = FindWorld();
    if (world && world->PathStartingPosition)
        object->SetPosition(world->PathStartingPosition->Position());
}
