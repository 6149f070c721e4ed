// A line through some points: laser beams, aiming lines, ropes.
#pragma once

#include <vector>

#include "engine/picture/Drawn.h"

class Line : public Drawn {
public:
    std::vector<Vector3> points;
    bool isInWorld = false;              // where the points are meant; else below its object
    float width = 0.1f, endWidth = -1;   // in units; below 0: the same at both ends
    Color color, endColor{1, 1, 1, -1};  // an opacity below 0: the same
    float core = 0.5f;                   // how much of the width is white, for light that shines
};
