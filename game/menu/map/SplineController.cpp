#include "game/menu/map/SplineController.h"

#include <numeric>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "game/menu/map/MapPathDot.h"
#include "game/menu/map/SplineShape.h"

DESCRIBE(SplineShape::Point, void, position, leftTangent, rightTangent)
DESCRIBE(SplineShape, Component, points)
DESCRIBE(SplineController, Component, spriteShape, point, point2, DotPrefab, dotsContainer,
         pathSampleRate, sampleDelta, CreatePath, DestroyDots)

float SplineController::Scale() const {
    return spriteShape->object->LocalScale().x;
}

Vector3 SplineController::At(size_t segment, float fraction) const {
    const auto& from = spriteShape->points.at(segment);
    const auto& to = spriteShape->points.at(segment + 1);
    float w = fraction, square = w * w, cube = square * w;
    Vector3 place = from.position * (2 * cube - 3 * square + 1) +
                    from.rightTangent * (3 * (cube - 2 * square + w)) +
                    to.position * (3 * square - 2 * cube) - to.leftTangent * (3 * (cube - square));
    return place * Scale();
}

std::vector<float> SplineController::GetLengthsBetweenPoints(float step) const {
    std::vector<float> lengths;
    if (step <= 0 || spriteShape->points.empty()) return lengths;
    Vector3 last = spriteShape->points[0].position * Scale();
    for (size_t segment = 0; segment + 1 < spriteShape->points.size(); ++segment) {
        float length = 0;
        for (float fraction = 0; fraction < 1; fraction += step) {
            Vector3 here = At(segment, fraction);
            length += Distance(std::exchange(last, here), here);
        }
        lengths.push_back(length);
    }
    return lengths;
}

float SplineController::GetTotalLength(const std::vector<float>& lengths) {
    return std::accumulate(lengths.begin(), lengths.end(), 0.0f);
}

void SplineController::InitializeValues() {
    if (_lengthBetweenPoints.empty()) _lengthBetweenPoints = GetLengthsBetweenPoints(sampleDelta);
    if (_totalLength == 0) _totalLength = GetTotalLength(_lengthBetweenPoints);
}

Vector3 SplineController::SamplePointAtDistance(const std::vector<float>& lengths,
                                                float distance) const {
    if (lengths.empty()) return spriteShape->points.at(0).position * Scale();
    size_t segment = 0;
    while (segment + 1 < lengths.size() && distance > lengths[segment])
        distance -= lengths[segment++];
    return At(segment, lengths[segment] > 0 ? distance / lengths[segment] : 0);
}
Vector3 SplineController::SamplePointAtPercentage(const std::vector<float>& lengths, float total,
                                                  float fraction) const {
    return SamplePointAtDistance(lengths, total * fraction);
}

Vector3 SplineController::GetLocationOnSplineByPercentage(float fraction) {
    InitializeValues();
    return GetLocationOnSplineByPercentageDistance(_totalLength * fraction);
}
Vector3 SplineController::GetLocationOnSplineByPercentageDistance(float distance) {
    InitializeValues();
    return object->ToWorld(SamplePointAtDistance(_lengthBetweenPoints, distance));
}

// All dots share one parent, so that one call removes them.
void SplineController::CreatePath() {
    if (pathSampleRate <= 0) return;
    DestroyDots();
    SceneObject* holder = Scenes::NewObject(point->name + "->" + point2->name, dotsContainer.Get());
    holder->SetLocalScale(Vector3::One());
    holder->SetPosition(object->Position());
    _lengthBetweenPoints.clear();
    _totalLength = 0;
    InitializeValues();
    for (int i = 0; float(i) * pathSampleRate < _totalLength; ++i)
        dots.push_back(Create(DotPrefab,
                              GetLocationOnSplineByPercentageDistance(float(i) * pathSampleRate),
                              {}, holder));
}

void SplineController::DestroyDots() {
    for (auto& dot : std::exchange(dots, {}))
        if (dot) return dot->object->Parent()->Destroy();
}

Routine SplineController::FollowCoroutine() {
    while (spriteShape->points.size() > 1)
        for (size_t segment = 0; segment + 1 < spriteShape->points.size(); ++segment)
            for (float fraction = 0; fraction < 1; fraction += FrameTime()) {
                object->SetPosition(At(segment, fraction));
                co_await NextFrame();
            }
}
