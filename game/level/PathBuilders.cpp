#include "game/level/PathBuilders.h"

#include <algorithm>
#include <cmath>

#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "game/services/ExtensionMethods.h"

DESCRIBE(CubicBezierCurve, void, ControlPoints)
DESCRIBE(BezierCurveCreator, Component, _curves, _resolution)
DESCRIBE(LinearPath, void, PathPoints)
DESCRIBE(LinearPathCreator, Component, _linearPaths)

void BezierCurveCreator::CheckContent(ContentReport& report) const {
    report.Check(_resolution > 0, "_resolution must be above 0");
    for (const CubicBezierCurve& curve : _curves)
        report.Check(curve.ControlPoints.size() <= 13, "a curve has at most 13 control points");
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
    std::ranges::stable_sort(positions, {}, [](Vector3 place) { return place.Length(); });
}

void LinearPathCreator::OnCreate() {
    if (!Instance) Instance = this;
}

bool LinearPathCreator::IsConfigured() const {
    return std::ranges::all_of(_linearPaths, &LinearPath::IsConfigured);
}

void LinearPathCreator::ConfigurePath() {
    for (LinearPath& path : _linearPaths) {
        path.Positions.clear();
        for (const Ref<SceneObject>& point : path.PathPoints)
            path.Positions.push_back(point->Position());
    }
}

const std::vector<Vector3>& LinearPathCreator::GetPathPositions(int pathIndex) const {
    static const std::vector<Vector3> none;
    if (pathIndex >= 0 && pathIndex < int(_linearPaths.size()))
        return _linearPaths[size_t(pathIndex)].Positions;
    LogError("Invalid index exception, returning empty list");
    return none;
}

int LinearPathCreator::AddPath(const std::vector<Vector3>& places) {
    if (!Instance) Scenes::NewObject("Paths")->Add<LinearPathCreator>();
    LinearPath path;
    for (Vector3 place : places) {
        path.PathPoints.push_back(Scenes::NewObject("Point", Instance->object));
        path.PathPoints.back()->SetPosition(place);
    }
    Instance->_linearPaths.push_back(path);
    if (Instance->HasStarted()) Instance->ConfigurePath();
    return int(Instance->_linearPaths.size()) - 1;
}
