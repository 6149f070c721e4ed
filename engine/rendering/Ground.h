// The floor of a room, in tiles of two colours, and the fog that hides everything around it.
#pragma once

#include "engine/rendering/Drawable.h"
#include "engine/rendering/Palette.h"

// Centred on its object; everything beyond its size is plain earth.
class Ground : public Drawable {
public:
    Vector2 size{11, 20};
    float tile = 1;
    PaintColor color, otherColor, edgeColor;
    float edgeShade = 0.35f;  // how much darker it is along the wall
};

// Leaves an area around its object clear. The material's colour is the colour of the fog.
class Fog : public Drawable {
public:
    Vector2 clear{11, 20};
    float start = 0.5f;   // units beyond the clear area
    float length = 4.5f;  // from there to where it hides everything
};
