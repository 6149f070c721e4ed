#include "engine/physics/Physics.h"

#include "engine/physics/ColliderGrid.h"
#include "engine/physics/Contacts.h"
#include "engine/physics/Motion.h"

static Vector3 gravity = Physics::DefaultGravity;

Vector3 Physics::Gravity() {
    return gravity;
}
void Physics::SetGravity(Vector3 newGravity) {
    gravity = newGravity;
}

void Physics::Step() {
    Motion::MoveAll(gravity);
    Contacts::Update();
}

void Physics::Reset() {
    gravity = DefaultGravity;
    Contacts::Reset();
}

namespace {
struct Filter {
    uint32_t layers;
    Triggers triggers;
    bool Takes(const Collider& collider) const {
        return collider.IsAlive() && layers >> (collider.object->layer & 31) & 1 &&
               (triggers == Triggers::Hit || !collider.isTrigger);
    }
};
}  // namespace

// Calls `take` for every hit along the path; it may shorten `length`.
template <class Take>
static void Cast(Vector3 origin, float radius, Vector3 direction, float& length, Filter filter,
                 Take take) {
    Vector3 unit = direction.Normalized();
    if (unit == Vector3{} || !unit.IsFinite() || !origin.IsFinite() || !(length > 0)) return;
    ColliderGrid::Refresh();
    ColliderGrid::ForEachAlong(origin, unit, length, radius, [&](Collider& collider) {
        SolidHit hit;
        if (!filter.Takes(collider) ||
            !CastAgainst(collider.Placed(), origin, unit, length, radius, hit))
            return;
        take(RayHit{&collider, origin + unit * hit.distance - hit.normal * radius, hit.normal,
                    hit.distance});
    });
}

std::optional<RayHit> Physics::SphereCast(Vector3 origin, float radius, Vector3 direction,
                                          float length, uint32_t layers, Triggers triggers) {
    std::optional<RayHit> nearest;
    Cast(origin, radius, direction, length, {layers, triggers}, [&](const RayHit& hit) {
        if (nearest && hit.distance >= nearest->distance) return;
        nearest = hit;
        length = hit.distance;
    });
    return nearest;
}

std::optional<RayHit> Physics::Raycast(Vector3 origin, Vector3 direction, float length,
                                       uint32_t layers, Triggers triggers) {
    return SphereCast(origin, 0, direction, length, layers, triggers);
}

std::vector<RayHit> Physics::SphereCastAll(Vector3 origin, float radius, Vector3 direction,
                                           float length, uint32_t layers, Triggers triggers) {
    std::vector<RayHit> hits;
    Cast(origin, radius, direction, length, {layers, triggers},
         [&](const RayHit& hit) { hits.push_back(hit); });
    std::stable_sort(hits.begin(), hits.end(),
                     [](auto& a, auto& b) { return a.distance < b.distance; });
    return hits;
}

std::vector<RayHit> Physics::RaycastAll(Vector3 origin, Vector3 direction, float length,
                                        uint32_t layers, Triggers triggers) {
    return SphereCastAll(origin, 0, direction, length, layers, triggers);
}

template <class Take>
static void ForEachIn(const Solid& place, Filter filter, Take take) {
    if (!place.center.IsFinite()) return;
    ColliderGrid::Refresh();
    Vector3 reach = place.Reach();
    ColliderGrid::ForEachNear(place.center - reach, place.center + reach, [&](Collider& collider) {
        if (filter.Takes(collider) && GapBetween(place, collider.Placed()).distance <= 0)
            take(&collider);
    });
}

static bool OverlapsAny(const Solid& place, Filter filter) {
    bool isAnybody = false;
    ForEachIn(place, filter, [&](Collider*) { isAnybody = true; });
    return isAnybody;
}

bool Physics::CheckSphere(Vector3 center, float radius, uint32_t layers, Triggers triggers) {
    return OverlapsAny({center, {}, {}, radius}, {layers, triggers});
}

bool Physics::CheckBox(Vector3 center, Vector3 half, Quaternion rotation, uint32_t layers,
                       Triggers triggers) {
    return OverlapsAny({center, rotation, half, 0}, {layers, triggers});
}

static std::vector<Collider*> Overlap(const Solid& place, Filter filter) {
    std::vector<Collider*> found;
    ForEachIn(place, filter, [&](Collider* collider) { found.push_back(collider); });
    std::sort(found.begin(), found.end(),
              [](auto* a, auto* b) { return a->Number() < b->Number(); });
    return found;
}

std::vector<Collider*> Physics::OverlapSphere(Vector3 center, float radius, uint32_t layers,
                                              Triggers triggers) {
    return Overlap({center, {}, {}, radius}, {layers, triggers});
}

std::vector<Collider*> Physics::OverlapBox(Vector3 center, Vector3 half, Quaternion rotation,
                                           uint32_t layers, Triggers triggers) {
    return Overlap({center, rotation, half, 0}, {layers, triggers});
}
