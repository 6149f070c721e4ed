#include "game/menu/map/PlanetPath.h"

#include "game/menu/map/Bezier.h"

void PlanetPath::AddSegment(Vector3 anchor, float planetDistance, bool side) {
    float middle = anchor.z - planetDistance / 2, out = side ? -1 : 1;
    AddPoint({1.5f * out, 0, middle - planetDistance / 10});
    AddPoint({-1.5f * out, 0, middle + planetDistance / 10});
    AddPoint({-out, 0, anchor.z});
}

std::vector<Vector3> PlanetPath::CalculateEvenlySpacedPoints(float spaceing,
                                                             float resolution) const {
    EvenlySpacedPoints steps((*this)[0], spaceing, resolution);
    for (int i = 0; i < NumSegments(); ++i) steps.AddCurve(GetPointsInSegment(i));
    return steps.points;
}

// The first bend swings out wider than on the stage map.
void PlanetPath::AutoSetStartAndEndControls() {
    if (IsClosed() || NumPoints() < 4) return;
    At(1) = At(0) + At(2) * 0.5f;
    At(-2) = (At(-1) + At(-3)) * 0.5f;
}
