#include "game/menu/map/PathController.h"

#include "engine/SceneObject.h"
#include "game/menu/map/Bezier.h"

PathController::PathController(const SceneObject& center) {
    Vector3 at = center.Position(), right = center.Right(), up = center.Up();
    _points = {at - right, at + (up - right) * 0.5f, at + (right - up) * 0.5f, at + right};
}

PathController::PathController(const SceneObject& start, int anchors) {
    Vector3 right = start.Right(), controlOffset = (right + start.Up()) * 0.5f;
    for (int i = 0; i < anchors; ++i) {
        Vector3 anchor = start.Position() + right * float(i);
        if (i > 0) _points.insert(_points.end(), {anchor - controlOffset, anchor});
        if (i == 0) _points.push_back(anchor);
        if (i + 1 < anchors || anchors == 1) _points.push_back(anchor + controlOffset);
    }
}

std::array<Vector3, 4> PathController::GetPointsInSegment(int i) const {
    auto at = [&](int point) { return (*this)[LoopIndex(3 * i + point)]; };
    return {at(0), at(1), at(2), at(3)};
}

std::vector<Vector3> PathController::CalculateEvenlySpacedPoints(float spacing, int segment,
                                                                 Vector3 start,
                                                                 float resolution) const {
    EvenlySpacedPoints steps(start, spacing, resolution);
    steps.AddCurve(GetPointsInSegment(segment));
    return steps.points;
}

void PathController::AddSegment(Vector3 anchor) {
    Vector3 mirrored = At(-1) * 2 - At(-2);
    _points.insert(_points.end(), {mirrored, (mirrored + anchor) * 0.5f, anchor});
    if (_autoSetControlPoints) AutoSetAllAffectedControlPoints(NumPoints() - 1);
}

void PathController::SplitSegment(Vector3 anchor, int segment) {
    int at = 3 * segment + 2;
    _points.insert(_points.begin() + at, {Vector3{}, anchor, Vector3{}});
    if (_autoSetControlPoints)
        AutoSetAllAffectedControlPoints(at + 1);
    else
        AutoSetAnchorControlPoints(at + 1);
}

void PathController::DeleteSegment(int anchorIndex) {
    if (NumSegments() <= (_isClosedPath ? 2 : 1)) return;
    if (anchorIndex == 0 && _isClosedPath) At(-1) = At(2);
    bool isEnd = !_isClosedPath && anchorIndex == NumPoints() - 1;
    int first = anchorIndex == 0 ? 0 : anchorIndex - (isEnd ? 2 : 1);
    _points.erase(_points.begin() + first, _points.begin() + first + 3);
}

void PathController::MovePoint(int i, Vector3 position) {
    bool isAnchor = i % 3 == 0;
    if (_autoSetControlPoints && !isAnchor) return;
    Vector3 placed{position.x, Height(), position.z}, move = placed - At(i);
    At(i) = placed;
    if (_autoSetControlPoints) return AutoSetAllAffectedControlPoints(i);
    if (isAnchor) {
        for (int control : {i + 1, i - 1})
            if (Has(control)) At(control) += move;
        return;
    }
    int toAnchor = (i + 1) % 3 == 0 ? 1 : -1, opposite = i + 2 * toAnchor;
    if (!Has(opposite)) return;
    Vector3 anchor = At(i + toAnchor);
    At(opposite) = anchor + (anchor - placed).Normalized() * Distance(anchor, At(opposite));
}

void PathController::SetClosed(bool isClosed) {
    if (isClosed == _isClosedPath) return;
    _isClosedPath = isClosed;
    if (isClosed) {
        Vector3 afterEnd = At(-1) * 2 - At(-2), beforeStart = At(0) * 2 - At(1);
        _points.insert(_points.end(), {afterEnd, beforeStart});
        if (!_autoSetControlPoints) return;
        AutoSetAnchorControlPoints(0);
        AutoSetAnchorControlPoints(NumPoints() - 3);
    } else {
        _points.resize(_points.size() - 2);
        if (_autoSetControlPoints) AutoSetStartAndEndControls();
    }
}

void PathController::SetAutoSetControlPoints(bool isOn) {
    if (!std::exchange(_autoSetControlPoints, isOn) && isOn) AutoSetAllControlPoints();
}

void PathController::AutoSetAllControlPoints() {
    for (int anchor = 0; anchor < NumPoints(); anchor += 3) AutoSetAnchorControlPoints(anchor);
    AutoSetStartAndEndControls();
}

void PathController::AutoSetAllAffectedControlPoints(int anchor) {
    for (int affected : {anchor - 3, anchor})
        if (Has(affected)) AutoSetAnchorControlPoints(LoopIndex(affected));
    AutoSetStartAndEndControls();
}

// Puts both control points on a common tangent, each half as far away as the neighbouring anchor on
// its side.
void PathController::AutoSetAnchorControlPoints(int anchor) {
    Vector3 at = At(anchor), tangent;
    float before = 0, after = 0;
    if (Has(anchor - 3)) {
        Vector3 offset = At(anchor - 3) - at;
        tangent += offset.Normalized();
        before = offset.Length();
    }
    if (Has(anchor + 3)) {
        Vector3 offset = At(anchor + 3) - at;
        tangent -= offset.Normalized();
        after = -offset.Length();
    }
    tangent = tangent.Normalized();
    if (Has(anchor - 1)) At(anchor - 1) = at + tangent * (before * 0.5f);
    if (Has(anchor + 1)) At(anchor + 1) = at + tangent * (after * 0.5f);
}

void PathController::AutoSetStartAndEndControls() {
    if (_isClosedPath || NumPoints() < 4) return;
    At(1) = (At(0) + At(2)) * 0.5f;
    At(-2) = (At(-1) + At(-3)) * 0.5f;
}
