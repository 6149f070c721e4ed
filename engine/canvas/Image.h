// A sprite in its rectangle, or a plain area of colour.
#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Sprites.h"

enum class FillMode {
    None,
    Right,
    Left,
    Up,
    Down,
    Clockwise,
    CounterClockwise,
    Bar  // to the right, keeping the round end of a sprite with borders
};

class Image : public Graphic {
public:
    SpriteName sprite;  // a sprite with borders keeps them as wide as they are drawn
    bool keepsAspect = false;
    std::string texture;  // what the camera with this target sees, in place of a sprite

    // How much of it shows, from 0 to 1, and which way it grows; round fills start at the top.
    float fill = 1;
    FillMode fillMode = FillMode::None;

    // A pattern: how often the sprite stands side by side, and from which point of it on.
    Vector2 tiles{1, 1}, tilesFrom;

    void SetNativeSize();  // its rectangle takes the sprite's size

private:
    void Paint(Brush& brush, const CanvasState& state, const Rect& rect) const override;
};
