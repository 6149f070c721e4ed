// Curves of the maps' roads: cubic ones, from `a` to `d`, bent towards `b` and `c`.
#pragma once

#include <array>
#include <vector>

#include "engine/Math.h"

class Bezier {
public:
    static Vector3 EvaluateQuadratic(Vector3 a, Vector3 b, Vector3 c, float t);
    static Vector3 EvaluateCubic(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t);
};

// Evenly spaced points along a series of curves, beginning with the start.
class EvenlySpacedPoints {
public:
    EvenlySpacedPoints(Vector3 start, float spacing, float resolution);  // both must be above 0
    void AddCurve(const std::array<Vector3, 4>& curve);

    std::vector<Vector3> points;

private:
    float spacing, resolution;
    Vector3 last;
    float travelled = 0;  // distance since the last point
};
