#include "game/menu/map/MapAspectRatioScaler.h"

#include "engine/Describe.h"
#include "engine/canvas/Rect.h"

DESCRIBE(MapAspectRatioScaler, Component, mainCanvas, map)

void MapAspectRatioScaler::OnFirstFrame() {
    StartRoutine(Fit());
}

// The canvas follows the screen's shape in its own first frame.
Routine MapAspectRatioScaler::Fit() {
    co_await NextFrame();
    object->SetLocalScale(Vector3::One() * (mainCanvas->Width() / map->Width()));
}
