// A part of a figure or room, built from primitives. Clips and code move the object; the shapes
// stay fixed within it.
#pragma once

#include <optional>
#include <vector>

#include "engine/rendering/Drawable.h"
#include "engine/rendering/Palette.h"

// Each shape has exactly one form, centred on `at`. Round ones stand upright unless turned.
struct Shape {
    Vector3 box;       // width, height, length
    float ball = 0;    // radius
    Vector2 capsule;   // radius, and height including both round ends
    Vector2 cylinder;  // radius, height
    Vector2 cone;      // radius, height
    Vector3 wedge;  // a box whose top slopes from the full height at the back to nothing in front
    Vector2 ring;   // radius to the middle of the tube, and the tube's own

    Vector3 at;
    Quaternion turn;  // written as angles in content
    Vector3 stretch{1, 1, 1};
    float bevel = -1;  // radius of the rounded edges, in units; below 0: chosen to fit the size
    PaintColor color;
    float glow = 0;                       // 1: fully self-lit
    float halo = 0;                       // radius of the light around it
    std::optional<PaintColor> haloColor;  // defaults to the shape's own
    bool mirror = false;                  // adds a copy on the other side, mirrored left to right
    int around = 1;                       // number of copies in a circle around the vertical axis
};

class Shapes : public Drawable {
public:
    std::vector<Shape> shapes;
    bool hasShadow = true;
};
