#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/rendering/Meshes.h"
#include "game/menu/map/Bezier.h"
#include "game/menu/map/PathController.h"
#include "game/menu/map/PlanetPath.h"
#include "game/menu/map/RoadMesh.h"
#include "game/menu/map/SplineController.h"
#include "game/menu/map/SplineShape.h"

static Vector3 Rounded(Vector3 point) {
    auto round = [](float value) { return std::round(value * 1000) / 1000 + 0.0f; };
    return {round(point.x), round(point.y), round(point.z)};
}

TEST_CASE("Points along a road are evenly spaced, and invalid spacings don't loop forever") {
    const Vector3 third{1 / 3.0f, 0, 0};
    PathController path({{}, third, third * 2, {1, 0, 0}});
    struct {
        float spacing, resolution;
        size_t positions;
    } const cases[] = {{0.3f, 1, 4}, {0.24f, 2, 5}, {2, 1, 1}, {0, 1, 1}, {-1, 1, 1}, {0.3f, 0, 1}};
    for (auto [spacing, resolution, positions] : cases) {
        CAPTURE(spacing);
        auto found = path.CalculateEvenlySpacedPoints(spacing, 0, {}, resolution);
        REQUIRE(found.size() == positions);
        for (size_t i = 0; i < positions; ++i)
            CHECK(Rounded(found[i]).x == doctest::Approx(spacing * i));
    }
    CHECK(Bezier::EvaluateCubic({}, third, third * 2, {1, 0, 0}, 1.2f) == Vector3{1, 0, 0});
}

TEST_CASE("A road's bends stay smooth while its points are moved") {
    StartOver();
    SceneObject* start = Scenes::NewObject("Start");
    PathController path(*start, 4);
    CHECK(path.NumPoints() == 10);
    CHECK(path.NumSegments() == 3);

    path.MovePoint(3, {1, 5, 2});
    CHECK(path[3] == Vector3{1, 0.1f, 2});
    CHECK(Rounded(path[4] - path[3]) == Vector3{0.5f, 0.5f, 0});  // moved along with the anchor
    path.MovePoint(4, {1, 0.1f, 5});
    CHECK(Rounded((path[2] - path[3]).Normalized()) == Vector3{0, 0, -1});
    CHECK(Distance(path[2], path[3]) == doctest::Approx(std::sqrt(0.5f)));

    path.SetAutoSetControlPoints(true);
    for (int side : {-1, 1}) {  // control points: half as far as the next anchor on that side
        Vector3 offset = path[3 + side] - path[3];
        CHECK(offset.Length() == doctest::Approx(Distance(path[3 + 3 * side], path[3]) / 2));
        CHECK(Dot(offset, path[3 + 3 * side] - path[3]) > 0);
    }
    Vector3 control = path[4];
    path.MovePoint(4, {9, 9, 9});
    CHECK(path[4] == control);
    path.SetClosed(true);
    CHECK(path.NumPoints() == 12);
    CHECK(path.GetPointsInSegment(3)[3] == path[0]);
    for (int i = 0; i < 5; ++i) path.DeleteSegment(0);
    CHECK(path.NumSegments() == 2);
    path.SetClosed(false);
    path.DeleteSegment(0);
    CHECK(path.NumSegments() == 1);
    path.AddSegment({4, 0, 4});
    path.SplitSegment({2, 0, 2}, 0);
    CHECK(path[3] == Vector3{2, 0, 2});
    CHECK(path.NumSegments() == 3);
}

TEST_CASE("A road's mesh faces up, and a single point makes none") {
    CHECK(MakeRoad({}, 1).vertices.empty());
    CHECK(MakeRoad({{1, 0, 1}}, 1).vertices.empty());
    const std::vector<Vector3> positions{{}, {0, 0, 2}, {2, 0, 2}, {2, 0, 0}};
    for (bool isClosed : {false, true}) {
        Mesh road = MakeRoad(positions, 0.5f, isClosed);
        CHECK(road.vertices.size() == 8);
        REQUIRE(road.triangles.size() == (isClosed ? 24 : 18));
        for (size_t i = 0; i < road.triangles.size(); i += 3) {
            auto at = [&](size_t corner) { return road.vertices[road.triangles[i + corner]].core; };
            CHECK(Cross(at(1) - at(0), at(2) - at(0)).y > 0);
        }
        CHECK(Distance(road.vertices[2].core, road.vertices[3].core) == doctest::Approx(0.5f));
    }
}

TEST_CASE("A dotted path is measured along its bends, and its dots are removed all at once") {
    StartOver();
    SceneObject* part = Create(TemplateNamed("ChapterMapPart"));
    SceneObject* path = part->FindChild("Path");
    path->Get<SplineShape>()->points = {{{0, 0, 0}, {}, {100, 0, 0}},
                                        {{300, 0, 0}, {-100, 0, 0}, {0, 100, 0}},
                                        {{300, 300, 0}, {0, -100, 0}, {}}};
    auto* spline = path->Get<SplineController>();
    auto relative = [&](Vector3 position) { return Rounded(position - path->Position()); };
    auto lengths = spline->GetLengthsBetweenPoints(0.001f);
    REQUIRE(lengths.size() == 2);
    for (float length : lengths) CHECK(length == doctest::Approx(300).epsilon(0.01));
    CHECK(relative(spline->GetLocationOnSplineByPercentage(0)) == Vector3{});
    CHECK(Distance(relative(spline->GetLocationOnSplineByPercentage(0.5f)), {300, 0, 0}) < 8);
    CHECK(Distance(relative(spline->GetLocationOnSplineByPercentage(0.75f)), {300, 150, 0}) < 8);
    CHECK(Distance(relative(spline->GetLocationOnSplineByPercentage(1)), {300, 300, 0}) < 8);

    spline->CreatePath();
    spline->CreatePath();
    CHECK(spline->dots.size() == 15);
    SceneObject* dots = part->FindChild("Dots");
    CHECK(dots->Children().size() == 2);
    AdvanceFrame();
    CHECK(dots->Children().size() == 1);
    spline->DestroyDots();
    AdvanceFrame();
    CHECK(dots->Children().empty());
}

TEST_CASE("A dotted path without a step size, or with one point, doesn't loop forever") {
    StartOver();
    SceneObject* part = Create(TemplateNamed("ChapterMapPart"));
    SceneObject* path = part->FindChild("Path");
    auto* spline = path->Get<SplineController>();
    auto& points = path->Get<SplineShape>()->points;
    points = {{{0, 0, 0}, {}, {}}, {{300, 0, 0}, {}, {}}};
    for (const char* step : {"pathSampleRate", "sampleDelta"}) {
        for (int unusable : {0, -1}) {
            ReadRecord(*spline, Json{{step, unusable}});
            spline->CreatePath();
            CHECK(spline->dots.empty());
        }
        ReadRecord(*spline, Json{{step, 1}});
    }
    points.resize(1);
    Vector3 position = path->Position();
    spline->StartRoutine(spline->FollowCoroutine());
    AdvanceFrame();
    CHECK(path->Position() == position);
}

TEST_CASE("A road between planets stays flat when edited, and is measured as a whole") {
    const std::vector<Vector3> straight{{0, 0, 0}, {0, 0, 1}, {0, 0, 2}, {0, 0, 3}};
    struct {
        const char* change;
        void (*make)(PlanetPath&);
        std::vector<Vector3> points;
    } const cases[] = {
        {"one more curve goes on as the last one ended",
         [](PlanetPath& path) {
             path.AddSegment({2, 0, 4});
         },
         {{0, 0, 0}, {0, 0, 1}, {0, 0, 2}, {0, 0, 3}, {0, 0, 4}, {1, 0, 4}, {2, 0, 4}}},
        {"on to the next planet, first to the right",
         [](PlanetPath& path) {
             path.AddSegment({9, 0, 13}, 10, false);
         },
         {{0, 0, 0}, {0, 0, 1}, {0, 0, 2}, {0, 0, 3}, {1.5f, 0, 7}, {-1.5f, 0, 9}, {-1, 0, 13}}},
        {"and first to the left",
         [](PlanetPath& path) {
             path.AddSegment({9, 0, 13}, 10, true);
         },
         {{0, 0, 0}, {0, 0, 1}, {0, 0, 2}, {0, 0, 3}, {-1.5f, 0, 7}, {1.5f, 0, 9}, {1, 0, 13}}},
        {"the only curve stays", [](PlanetPath& path) { path.DeleteSegment(0); }, straight},
        {"of a closed one two stay",
         [](PlanetPath& path) {
             path.SetClosed(true);
             path.DeleteSegment(3);
             path.SetClosed(false);
         },
         straight},
        {"an anchor takes its bend along",
         [](PlanetPath& path) {
             path.MovePoint(0, {1, 8, 0});
         },
         {{1, 0, 0}, {1, 0, 1}, {0, 0, 2}, {0, 0, 3}}},
        {"a road that bends by itself lets nobody bend it",
         [](PlanetPath& path) {
             path.SetAutoSetControlPoints(true);
             path.MovePoint(1, {7, 0, 7});
         },
         {{0, 0, 0}, {0, 0, 0.75f}, {0, 0, 1.875f}, {0, 0, 3}}},
    };
    for (const auto& [change, make, points] : cases) {
        CAPTURE(change);
        PlanetPath path(straight);
        make(path);
        REQUIRE(path.NumPoints() == int(points.size()));
        for (int i = 0; i < path.NumPoints(); ++i) CHECK(Rounded(path[i]) == points[size_t(i)]);
    }

    PlanetPath path(straight);
    path.AddSegment({0, 0, 6});
    auto positions = path.CalculateEvenlySpacedPoints(0.5f);
    REQUIRE(positions.size() >= 12);
    for (size_t i = 0; i < positions.size(); ++i)
        CHECK(positions[i].z == doctest::Approx(0.5f * float(i)).epsilon(0.001));
    for (float unusable : {0.0f, -1.0f, 20.0f})
        CHECK(path.CalculateEvenlySpacedPoints(unusable).size() == 1);
}
