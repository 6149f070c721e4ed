#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "engine/physics/Physics.h"

static Solid RandomShape() {
    Random& chance = Chance();
    Solid shape;
    shape.center = chance.InUnitSphere() * 2;
    shape.rotation = Quaternion::Euler(chance.OnUnitSphere() * 180);
    int kind = chance.Range(0, 3);
    if (kind != 2) shape.radius = chance.Range(0.2f, 1.0f);
    if (kind == 1) shape.half.y = chance.Range(0.2f, 1.5f);
    if (kind == 2)
        shape.half = {chance.Range(0.2f, 1.5f), chance.Range(0.2f, 1.5f), chance.Range(0.2f, 1.5f)};
    return shape;
}

static float DistanceTo(const Solid& shape, Vector3 point) {
    Vector3 inside = shape.rotation.Inverse() * (point - shape.center);
    Vector3 nearest{std::clamp(inside.x, -shape.half.x, shape.half.x),
                    std::clamp(inside.y, -shape.half.y, shape.half.y),
                    std::clamp(inside.z, -shape.half.z, shape.half.z)};
    return Distance(inside, nearest) - shape.radius;
}

TEST_CASE("Casts hit at the same distance as ray marching") {
    Chance().Seed(7);
    for (int i = 0; i < 4000; ++i) {
        Solid shape = RandomShape();
        Vector3 origin = Chance().OnUnitSphere() * 6;
        Vector3 direction = (Chance().InUnitSphere() * 3 - origin).Normalized();
        float radius = i % 2 ? 0.3f : 0;
        float marched = 0;
        for (int step = 0; step < 2000 && marched < 12; ++step) {
            float gap = DistanceTo(shape, origin + direction * marched) - radius;
            if (gap < 1e-5f) break;
            marched += gap;
        }
        SolidHit hit;
        bool isHit = CastAgainst(shape, origin, direction, 12, radius, hit);
        if (marched >= 12) {
            CHECK_FALSE(isHit);
        } else if (isHit) {  // a cast that barely grazes may count as either
            CHECK(hit.distance == doctest::Approx(marched).epsilon(0.002));
            CHECK(Dot(hit.normal, direction) < 0.01f);
        } else {
            CHECK(DistanceTo(shape, origin + direction * (marched + 0.01f)) - radius > -1e-4f);
        }
    }
}

// Distance from a sphere or capsule to another shape, found by a ternary search along the core.
static float GapBySearch(const Solid& round, const Solid& other) {
    Vector3 reach = round.rotation * Vector3{0, round.half.y, 0};
    float low = -1, high = 1;
    auto at = [&](float fraction) { return DistanceTo(other, round.center + reach * fraction); };
    for (int i = 0; i < 60; ++i) {
        float third = (high - low) / 3;
        if (at(low + third) < at(high - third))
            high -= third;
        else
            low += third;
    }
    return at(low) - round.radius;
}

TEST_CASE("Gaps match a numerical search, and the push out of an overlap is the shortest") {
    Chance().Seed(11);
    int overlaps = 0;
    for (int i = 0; i < 4000; ++i) {
        Solid a = RandomShape(), b = RandomShape();
        SolidGap gap = GapBetween(a, b);
        if (a.IsRound() && gap.distance > 0.001f) {
            CHECK(gap.distance == doctest::Approx(GapBySearch(a, b)).epsilon(0.001));
            CHECK(std::abs(DistanceTo(b, gap.point)) < 0.001f);
        }
        if (gap.distance > -0.01f) continue;
        ++overlaps;
        auto overlapsAfter = [&](Vector3 way) {
            Solid moved = a;
            moved.center += way;
            return GapBetween(moved, b).distance < 0;
        };
        CHECK_FALSE(overlapsAfter(gap.normal * (0.001f - gap.distance)));
        for (int k = 0; k < 5; ++k)
            CHECK(overlapsAfter(Chance().OnUnitSphere() * (-gap.distance * 0.98f)));
    }
    CHECK(overlaps > 500);
}

template <class Shape>
static void PutShape(Vector3 place, Vector3 scale) {
    SceneObject* object = Scenes::NewObject("thing");
    object->SetPosition(place);
    object->SetRotation(Quaternion::Euler(Chance().OnUnitSphere() * 180));
    object->SetLocalScale(scale);
    object->Add<Shape>();
}

TEST_CASE("Queries find the same as checking every single collider") {
    StartOver();
    auto place = [] {  // some are outside the grid
        float size = Chance().Chance(0.2f) ? 60 : 10;
        return Vector3{Chance().Range(-size, size), Chance().Range(0.0f, 2.0f),
                       Chance().Range(-size, size)};
    };
    for (int i = 0; i < 60; ++i) {
        PutShape<SphereCollider>(place(), Vector3::One());
        PutShape<CapsuleCollider>(place(), Vector3::One() * 0.7f);
        PutShape<BoxCollider>(place(), {1, 2, i % 10 ? 1.0f : 40.0f});
    }
    std::vector<Collider*> all = Scenes::FindAll<Collider>();
    REQUIRE(all.size() == 180);
    int hits = 0;
    for (int i = 0; i < 3000; ++i) {
        Vector3 from = place(), way = i % 50 ? (place() - from).Normalized() : Vector3::Up();
        float radius = i % 2 ? 0.4f : 0, length = i % 3 ? FarAway : 6;
        float nearest = INFINITY;
        size_t touched = 0;
        for (Collider* collider : all) {
            SolidHit hit;
            if (CastAgainst(collider->WorldShape(), from, way, length, radius, hit))
                nearest = std::min(nearest, hit.distance);
            touched += GapBetween({from, {}, {}, 1}, collider->WorldShape()).distance <= 0;
        }
        auto found = Physics::SphereCast(from, radius, way, length);
        REQUIRE(found.has_value() == std::isfinite(nearest));
        if (found) CHECK(found->distance == doctest::Approx(nearest).epsilon(0.001));
        CHECK(Physics::OverlapSphere(from, 1).size() == touched);
        hits += found.has_value();
    }
    CHECK(hits > 500);
    StartOver();
}

TEST_CASE("Rays hit triggers, respect masks and ignore colliders that contain their start") {
    StartOver();
    auto put = [](const char* name, float x, int layer, bool isTrigger) {
        SceneObject* object = Scenes::NewObject(name);
        object->SetPosition({x, 0, 0});
        object->layer = layer;
        object->Add<SphereCollider>()->isTrigger = isTrigger;
        return object;
    };
    put("own", 0, 10, true);
    put("pickup", 1, 2, true);
    put("enemy", 2, 10, true);
    put("wall", 3, 9, false);
    auto seen = [](std::optional<RayHit> hit) {
        return hit ? hit->collider->object->name : "nothing";
    };
    CHECK(seen(Physics::Raycast({}, {1, 0, 0})) == "enemy");
    CHECK(Physics::Raycast({}, {1, 0, 0})->distance == doctest::Approx(1.5f));
    CHECK(seen(Physics::Raycast({}, {1, 0, 0}, 1)) == "nothing");
    CHECK(seen(Physics::Raycast({}, {1, 0, 0}, 9, LayerMask(9))) == "wall");
    CHECK(seen(Physics::Raycast({}, {1, 0, 0}, 9, LayerMask(2))) == "pickup");
    CHECK(seen(Physics::Raycast({}, {1, 0, 0}, 9, RayLayers, Triggers::Pass)) == "wall");
    CHECK(Physics::RaycastAll({}, {1, 0, 0}).size() == 2);
    CHECK(seen(Physics::SphereCast({0, 0.8f, 0}, 0.5f, {1, 0, 0})) == "enemy");
    CHECK(Scenes::Find("wall")->Get<Collider>()->ClosestPoint({3, 2, 0}) == Vector3{3, 0.5f, 0});
    CHECK(Physics::OverlapSphere({2.5f, 0, 0}, 0.1f).size() == 2);
    CHECK(Physics::OverlapBox({2.5f, 0, 0}, {0.1f, 0.1f, 0.1f}, {}, LayerMask(9)).size() == 1);
    Scenes::Find("enemy")->SetPosition({50, 0, 0});  // found at once, even outside the arena
    CHECK(Physics::Raycast({48, 0, 0}, {1, 0, 0})->distance == doctest::Approx(1.5f));
    CHECK(seen(Physics::Raycast({}, {1, 0, 0})) == "wall");
    StartOver();
}
