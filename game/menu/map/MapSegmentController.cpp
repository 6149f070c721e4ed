#include "game/menu/map/MapSegmentController.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/menu/map/ChapterPoint.h"
#include "game/menu/map/SplineController.h"

DESCRIBE(MapSegmentController, Component, top, bottom, topPoint, bottomPoint)

void MapSegmentController::OnFirstFrame() {
    for (auto* path : object->GetAllInChildren<SplineController>())
        splineControllers.push_back(path);
    for (auto* point : object->GetAllInChildren<ChapterPoint>()) chapterPoints.push_back(point);
}

bool MapSegmentController::IsInView() const {
    auto height = [](const Ref<SceneObject>& edge) { return edge->Position().y; };
    return height(topPoint) >= height(bottom) && height(bottomPoint) <= height(top);
}

void MapSegmentController::OnFrame() {
    if (IsInView() != execute) return;
    execute = !execute;
    for (auto& path : splineControllers) execute ? path->DestroyDots() : path->CreatePath();
    for (auto& point : chapterPoints) {
        if (execute) {
            point->DestroyPath();
            continue;
        }
        point->ConfigurePath();
        point->ConfigureMapRewards();
    }
}
