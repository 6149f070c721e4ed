// A line through some points: laser beams, aiming lines, ropes.
#pragma once

#include <vector>

#include "engine/rendering/Drawable.h"

class Line : public Drawable {
public:
    std::vector<Vector3> points;
    bool isInWorld = false;              // points are in world space, not relative to the object
    float width = 0.1f, endWidth = -1;   // in units; below 0: the same at both ends
    Color color, endColor{1, 1, 1, -1};  // with an opacity below 0: the same at both ends
    float core = 0.5f;                   // fraction of the width that is white, for glowing beams
};
