// A sprite of content/sprites that stands in the world.
#pragma once

#include "engine/canvas/Sprites.h"
#include "engine/picture/Drawn.h"

class Sprite : public Drawn {
public:
    SpriteName sprite;
    Color color;
    Vector2 size;              // in units; nothing: as drawn, 100 of the sprite's to one
    bool facesCamera = false;  // else it lies as its object does

    Vector2 DrawnSize() const;
};
