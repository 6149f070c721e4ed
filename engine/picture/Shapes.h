// A part of a figure or room, put together from primitives. Clips and code move the object; the
// shapes lie still in it.
#pragma once

#include <optional>
#include <vector>

#include "engine/picture/Drawn.h"
#include "engine/picture/Palette.h"

// Each shape has one form. Its middle lies at `at`; round ones stand upright until turned.
struct Shape {
    Vector3 box;       // width, height, length
    float ball = 0;    // radius
    Vector2 capsule;   // radius, and height with both round ends
    Vector2 cylinder;  // radius, height
    Vector2 cone;      // radius, height
    Vector3 wedge;  // a box whose top slopes from the full height at the back to nothing in front
    Vector2 ring;   // radius to the middle of the tube, and the tube's own

    Vector3 at;
    Quaternion turn;  // written as angles
    Vector3 stretch{1, 1, 1};
    float bevel = -1;  // how round the edges are, in units; below 0: as fits its size
    PaintColor color;
    float glow = 0;                       // 1: shines by itself
    float halo = 0;                       // radius of the light around it
    std::optional<PaintColor> haloColor;  // else its own
    bool mirror = false;                  // there is a second one on the other side, left for right
    int around = 1;                       // so many of them in a circle about the upright axis
};

class Shapes : public Drawn {
public:
    std::vector<Shape> shapes;
    bool hasShadow = true;
};
