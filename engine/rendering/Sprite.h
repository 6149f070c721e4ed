// A sprite from content/sprites, placed in the world.
#pragma once

#include "engine/canvas/Sprites.h"
#include "engine/rendering/Drawable.h"

class Sprite : public Drawable {
public:
    SpriteName sprite;
    Color color;
    Vector2 size;              // in units; 0: the sprite's own size, at 100 to a unit
    bool facesCamera = false;  // otherwise it is rotated like its object

    Vector2 DrawnSize() const;
};
