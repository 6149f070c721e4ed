// A road of the stage map: a chain of curves. The anchors it passes through have the indices 0, 3,
// 6 ...; the two points between two anchors bend the road.
#pragma once

#include <array>
#include <vector>

#include "engine/Math.h"

class SceneObject;

class PathController {
public:
    PathController() = default;
    explicit PathController(std::vector<Vector3> points) : _points(std::move(points)) {}
    explicit PathController(const SceneObject& center);     // a single curve around it
    PathController(const SceneObject& start, int anchors);  // a straight road to the right
    virtual ~PathController() = default;

    int NumPoints() const { return int(_points.size()); }
    int NumSegments() const { return NumPoints() / 3; }
    Vector3 operator[](int i) const { return _points[size_t(i)]; }

    bool IsClosed() const { return _isClosedPath; }
    void SetClosed(bool isClosed);
    // If on, the road bends by itself, and only anchors can be moved.
    bool AutoSetControlPoints() const { return _autoSetControlPoints; }
    void SetAutoSetControlPoints(bool isOn);

    void AddPoint(Vector3 point) { _points.push_back(point); }
    void AddSegment(Vector3 anchor);
    void SplitSegment(Vector3 anchor, int segment);
    void DeleteSegment(int anchorIndex);
    void MovePoint(int i, Vector3 position);

    std::array<Vector3, 4> GetPointsInSegment(int i) const;
    std::vector<Vector3> CalculateEvenlySpacedPoints(float spacing, int segment, Vector3 start,
                                                     float resolution = 1) const;

protected:
    Vector3& At(int i) { return _points[size_t(LoopIndex(i))]; }
    virtual float Height() const { return 0.1f; }  // of a point that has been moved
    virtual void AutoSetStartAndEndControls();

private:
    int LoopIndex(int i) const { return (i + NumPoints()) % NumPoints(); }
    bool Has(int i) const { return _isClosedPath || (i >= 0 && i < NumPoints()); }

    void AutoSetAllControlPoints();
    void AutoSetAllAffectedControlPoints(int anchor);
    void AutoSetAnchorControlPoints(int anchor);

    std::vector<Vector3> _points;
    bool _isClosedPath = false, _autoSetControlPoints = false;
};
