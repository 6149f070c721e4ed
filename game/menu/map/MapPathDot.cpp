#include "game/menu/map/MapPathDot.h"

#include "engine/Describe.h"
#include "engine/canvas/Image.h"

DESCRIBE(MapPathDot, Component, image, activeSprite, unlockedSprite, lockedSprite)

void MapPathDot::Show(const SpriteName& sprite) {
    image->sprite = sprite;
}
