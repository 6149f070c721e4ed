// The dotted path that leads to a chapter of the chapter map.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

class MapPathDot;
class SplineShape;

class SplineController : public Component {
public:
    std::vector<Ref<MapPathDot>> dots;  // in the order of the path

    void CreatePath();  // its dots
    void DestroyDots();

    Vector3 GetLocationOnSplineByPercentage(float part);
    Vector3 GetLocationOnSplineByPercentageDistance(float distance);
    Vector3 SamplePointAtPercentage(const std::vector<float>& lengths, float total,
                                    float part) const;
    Vector3 SamplePointAtDistance(const std::vector<float>& lengths, float distance) const;
    std::vector<float> GetLengthsBetweenPoints(float step) const;
    static float GetTotalLength(const std::vector<float>& lengths);
    Routine FollowCoroutine();  // its object goes round and round

private:
    void InitializeValues();
    Vector3 At(size_t segment, float part) const;
    float Scale() const;

    Ref<SplineShape> spriteShape;
    Ref<SceneObject> point, point2;  // what it joins
    Template<MapPathDot> DotPrefab;
    Ref<SceneObject> dotsContainer;
    float pathSampleRate = 40;  // from dot to dot; nothing or less: no dots
    float sampleDelta = 0.01f;  // how finely it is measured

    // Measured once.
    std::vector<float> _lengthBetweenPoints;
    float _totalLength = 0;
};
