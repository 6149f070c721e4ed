#include "game/menu/ScrollBackground.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"

DESCRIBE(ScrollBackground, Component, speedVector)

void ScrollBackground::OnFirstFrame() {
    rawImage = object->Get<Image>();
}

void ScrollBackground::OnFrame() {
    Vector2 position = rawImage->tilesFrom + speedVector * FrameTime();
    // Stays small, because large values would lose precision.
    rawImage->tilesFrom = {std::fmod(position.x, 10.0f), std::fmod(position.y, 10.0f)};
}
