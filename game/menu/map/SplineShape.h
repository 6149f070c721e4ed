// A curve on a flat map: points with a tangent on each side.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

class SplineShape : public Component {
public:
    struct Point {
        Vector3 position, leftTangent, rightTangent;  // all in its object's local space
    };
    std::vector<Point> points;
};
