#include "game/menu/map/Bezier.h"

Vector3 Bezier::EvaluateQuadratic(Vector3 a, Vector3 b, Vector3 c, float t) {
    return Lerp(Lerp(a, b, t), Lerp(b, c, t), t);
}
Vector3 Bezier::EvaluateCubic(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) {
    return Lerp(EvaluateQuadratic(a, b, c, t), EvaluateQuadratic(b, c, d, t), t);
}

EvenlySpacedPoints::EvenlySpacedPoints(Vector3 start, float spacing, float resolution)
    : points{start}, spacing(spacing), resolution(resolution), last(start) {}

void EvenlySpacedPoints::AddCurve(const std::array<Vector3, 4>& curve) {
    if (spacing <= 0 || resolution <= 0) return;
    const auto& [a, b, c, d] = curve;
    float polygonLength = Distance(a, b) + Distance(b, c) + Distance(c, d);
    float length = Distance(a, d) + polygonLength / 2;
    float step = 1 / std::max(std::ceil(length * resolution * 10), 1.0f);
    for (float t = 0; t <= 1;) {
        t += step;
        Vector3 here = Bezier::EvaluateCubic(a, b, c, d, t);
        travelled += Distance(last, here);
        while (travelled >= spacing) {
            travelled -= spacing;
            points.push_back(here + (last - here).Normalized() * travelled);
        }
        last = here;
    }
}
