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
    bool Accepts(const Collider& collider) const {
        return collider.IsAlive() && layers >> (collider.object->layer & 31) & 1 &&
               (triggers == Triggers::Hit || !collider.isTrigger);
    }
};
}  // namespace

// Calls `visit` for every hit along the path. `visit` may shorten `length` to end the search early.
template <class Visit>
static void Cast(Vector3 origin, float radius, Vector3 direction, float& length, Filter filter,
                 Visit visit) {
    Vector3 unit = direction.Normalized();
    if (unit == Vector3{} || !unit.IsFinite() || !origin.IsFinite() || !(length > 0)) return;
    ColliderGrid::Refresh();
    ColliderGrid::ForEachAlong(origin, unit, length, radius, [&](Collider& collider) {
        SolidHit hit;
        if (!filter.Accepts(collider) ||
            !CastAgainst(collider.CachedShape(), origin, unit, length, radius, hit))
            return;
        visit(RayHit{&collider, origin + unit * hit.distance - hit.normal * radius, hit.normal,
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

template <class Visit>
static void ForEachIn(const Solid& shape, Filter filter, Visit visit) {
    if (!shape.center.IsFinite()) return;
    ColliderGrid::Refresh();
    Vector3 reach = shape.Reach();
    ColliderGrid::ForEachNear(shape.center - reach, shape.center + reach, [&](Collider& collider) {
        if (filter.Accepts(collider) && GapBetween(shape, collider.CachedShape()).distance <= 0)
            visit(&collider);
    });
}

static bool OverlapsAny(const Solid& shape, Filter filter) {
    bool isAny = false;
    ForEachIn(shape, filter, [&](Collider*) { isAny = true; });
    return isAny;
}

bool Physics::CheckSphere(Vector3 center, float radius, uint32_t layers, Triggers triggers) {
    return OverlapsAny({center, {}, {}, radius}, {layers, triggers});
}

bool Physics::CheckBox(Vector3 center, Vector3 half, Quaternion rotation, uint32_t layers,
                       Triggers triggers) {
    return OverlapsAny({center, rotation, half, 0}, {layers, triggers});
}

static std::vector<Collider*> Overlap(const Solid& shape, Filter filter) {
    std::vector<Collider*> found;
    ForEachIn(shape, filter, [&](Collider* collider) { found.push_back(collider); });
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
