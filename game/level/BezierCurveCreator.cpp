#include "game/level/BezierCurveCreator.h"

#include <algorithm>
#include <cmath>

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "game/services/ExtensionMethods.h"

DESCRIBE(CubicBezierCurve, void, ControlPoints)
DESCRIBE(BezierCurveCreator, Component, _curves, _resolution)

void BezierCurveCreator::CheckContent(ContentReport& report) const {
    report.Check(_resolution > 0, "_resolution must be above 0");
    for (const CubicBezierCurve& curve : _curves)
        report.Check(curve.ControlPoints.size() <= 13,
                     "a curve can have at most 13 control points");
}

void BezierCurveCreator::OnCreate() {
    if (!Instance) Instance = this;
}

static Vector3 PointOn(const CubicBezierCurve& curve, float t) {
    Vector3 point;
    int degree = int(curve.ControlPoints.size()) - 1;
    for (int i = 0; i <= degree; ++i) {
        float weight = float(MathfExtension::CalculateBinomialCoeficient(degree, i)) *
                       std::pow(1 - t, float(degree - i)) * std::pow(t, float(i));
        point += curve.ControlPoints[size_t(i)]->Position() * weight;
    }
    return point;
}

void BezierCurveCreator::ConfigureBezierCurve() {
    positions.clear();
    if (_curves.empty()) return;
    for (float t = 0; t <= 1; t += _resolution)
        for (const CubicBezierCurve& curve : _curves) positions.push_back(PointOn(curve, t));
    std::ranges::stable_sort(positions, {}, [](Vector3 position) { return position.Length(); });
}
