// A road of the planet map. It lies flat, and winds from planet to planet.
#pragma once

#include "game/menu/map/PathController.h"

class PlanetPath : public PathController {
public:
    PlanetPath() = default;
    explicit PlanetPath(std::vector<Vector3> points) : PathController(std::move(points)) {}

    using PathController::AddSegment;
    // Continues to a planet that far ahead; `side` selects the side to which the road swings out
    // first.
    void AddSegment(Vector3 anchor, float planetDistance, bool side);

    std::array<Vector3, 4> GetPointInSegment(int i) const { return GetPointsInSegment(i); }
    std::vector<Vector3> CalculateEvenlySpacedPoints(float spaceing, float resolution = 1) const;

private:
    float Height() const override { return 0; }
    void AutoSetStartAndEndControls() override;
};
