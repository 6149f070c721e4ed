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
    SpriteName sprite;  // a sprite's borders keep their width when it is stretched
    bool keepsAspect = false;
    std::string texture;  // a camera's render texture, shown instead of a sprite

    // The visible fraction, 0 to 1, and the direction it grows in; round fills start at the top.
    float fill = 1;
    FillMode fillMode = FillMode::None;

    // Tiling: how often the sprite repeats each way, and where in the pattern that starts.
    Vector2 tiles{1, 1}, tilesFrom;

    void SetNativeSize();  // resizes its rectangle to the sprite

private:
    void Paint(Brush& brush, const CanvasState& state, const Rect& rect) const override;
};
