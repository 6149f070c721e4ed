#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/level/BezierCurveCreator.h"
#include "game/level/PathBuilders.h"
#include "tests/TestLog.h"

static CubicBezierCurve Curve(std::vector<Vector3> positions) {
    CubicBezierCurve curve;
    for (Vector3 position : positions) {
        curve.ControlPoints.push_back(Scenes::NewObject("point"));
        curve.ControlPoints.back()->SetPosition(position);
    }
    return curve;
}

TEST_CASE("Curves are joined into one track that leads away from the world's origin") {
    StartOver();
    auto* builder = Scenes::NewObject("curves")->Add<BezierCurveCreator>();
    builder->_curves = {Curve({{9, 0, 0}, {6, 0, 0}, {3, 0, 0}, {0, 0, 0}}),
                        Curve({{0, 0, 1}, {0, 0, 5}, {0, 0, 9}})};
    CHECK_FALSE(builder->IsConfigured());
    AdvanceFrame();
    const std::vector<Vector3>& track = builder->Positions();
    REQUIRE(track.size() == 50);
    CHECK(std::ranges::is_sorted(track, {}, &Vector3::Length));
    CHECK(track.back() == Vector3{9, 0, 0});               // where the first curve begins
    CHECK(track.front().x == doctest::Approx(9 * 0.04f));  // the first curve's endpoint is left out
    CHECK(std::ranges::count_if(track, [](Vector3 position) { return position.x == 0; }) == 25);
    StartOver();
}

TEST_CASE("Straight paths keep their original points when their object moves") {
    StartOver();
    int first = LinearPathCreator::AddPath({{1, 0, 0}, {1, 0, 5}});
    LinearPathCreator* paths = LinearPathCreator::Instance.Get();
    CHECK_FALSE(paths->IsConfigured());
    AdvanceFrame();
    CHECK(paths->IsConfigured());
    paths->object->SetPosition({50, 0, 0});
    CHECK(paths->GetPathPositions(first) == std::vector<Vector3>{{1, 0, 0}, {1, 0, 5}});
    CHECK(LinearPathCreator::AddPath({{2, 0, 0}}) == 1);
    CHECK(paths->GetPathPositions(1).size() == 1);
    TestLog log;
    for (int index : {-1, 2}) CHECK(paths->GetPathPositions(index).empty());
    CHECK(log.lines.size() == 2);
    CHECK(log.Has("Invalid index exception, returning empty list"));
    StartOver();
}
