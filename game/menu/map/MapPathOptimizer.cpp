#include "game/menu/map/MapPathOptimizer.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/picture/Line.h"
#include "game/menu/map/TilePathOnMap.h"

DESCRIBE(MapPathOptimizer, Component, PopulateLineRenderer)

void MapPathOptimizer::PopulateLineRenderer() {
    Line& line = *object->Get<Line>();
    line.isInWorld = true;
    line.points.clear();
    for (TilePathOnMap* stone : object->GetAllInChildren<TilePathOnMap>()) {
        line.points.push_back(stone->object->Position());
        stone->object->SetActive(false);
    }
}
