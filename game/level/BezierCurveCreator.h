// No scene of the game uses this: a path along curves, for carts and rolling fire balls.
// PathBuilders.h has the straight paths that are used instead.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

struct CubicBezierCurve {
    std::vector<Ref<SceneObject>> ControlPoints;  // up to 13
};

// Samples all its curves into one track, which leads away from the world's origin.
class BezierCurveCreator : public Component {
public:
    static inline Ref<BezierCurveCreator> Instance;
    std::vector<CubicBezierCurve> _curves;
    float _resolution = 0.04f;  // step along each curve, from 0 to 1

    const std::vector<Vector3>& Positions() const { return positions; }
    bool IsConfigured() const { return !positions.empty(); }
    void ConfigureBezierCurve();

protected:
    void OnCreate() override;
    void OnFirstFrame() override { ConfigureBezierCurve(); }
    void CheckContent(ContentReport& report) const override;

private:
    std::vector<Vector3> positions;
};
