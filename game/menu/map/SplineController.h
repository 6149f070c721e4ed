// The dotted path that leads to a chapter on the chapter map.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

class MapPathDot;
class SplineShape;

class SplineController : public Component {
public:
    std::vector<Ref<MapPathDot>> dots;  // in path order

    void CreatePath();  // creates its dots
    void DestroyDots();

    Vector3 GetLocationOnSplineByPercentage(float fraction);
    Vector3 GetLocationOnSplineByPercentageDistance(float distance);
    Vector3 SamplePointAtPercentage(const std::vector<float>& lengths, float total,
                                    float fraction) const;
    Vector3 SamplePointAtDistance(const std::vector<float>& lengths, float distance) const;
    std::vector<float> GetLengthsBetweenPoints(float step) const;
    static float GetTotalLength(const std::vector<float>& lengths);
    Routine FollowCoroutine();  // moves its object along the path in an endless loop

private:
    void InitializeValues();
    Vector3 At(size_t segment, float fraction) const;
    float Scale() const;

    Ref<SplineShape> spriteShape;
    Ref<SceneObject> point, point2;  // the points it connects
    Template<MapPathDot> DotPrefab;
    Ref<SceneObject> dotsContainer;
    float pathSampleRate = 40;  // distance between dots; 0 or less: no dots
    float sampleDelta = 0.01f;  // step size for measuring the path

    // Measured once.
    std::vector<float> _lengthBetweenPoints;
    float _totalLength = 0;
};
