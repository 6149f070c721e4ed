// The floor of a room, in tiles of two colours, and the mist that swallows what lies around it.
#pragma once

#include "engine/picture/Drawn.h"
#include "engine/picture/Palette.h"

// Its object stands in the middle; everything beyond is plain earth.
class Ground : public Drawn {
public:
    Vector2 size{11, 20};
    float tile = 1;
    PaintColor color, otherColor, edgeColor;
    float edgeShade = 0.35f;  // how much darker it is along the wall
};

// Its object stands in the middle of a clear area. The material's colour is the mist's.
class Fog : public Drawn {
public:
    Vector2 clear{11, 20};
    float start = 0.5f;   // units beyond the clear area
    float length = 4.5f;  // from there to where nothing else is seen
};
