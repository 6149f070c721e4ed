#include "engine/navigation/Navigation.h"

#include "engine/Scenes.h"
#include "engine/navigation/NavigationMesh.h"
#include "engine/physics/ColliderGrid.h"

DESCRIBE(NavSurface, Component, size, walkerWidth)
DESCRIBE(NavObstacle, Component, center, size)
DESCRIBE(NavArea, Component, size, area)

static NavigationMesh mesh;
static bool hasGround = false, isOutdated = true;
static int version = 1;

float NavPath::Length() const {
    float length = 0;
    for (size_t i = 1; i < corners.size(); ++i) length += Distance(corners[i - 1], corners[i]);
    return length;
}

bool Navigation::HasGround() {
    return hasGround;
}
NavPath Navigation::Find(Vector3 from, Vector3 to, const AreaCosts& costs) {
    return mesh.Find(from, to, costs);
}
std::optional<Vector3> Navigation::NearestPoint(Vector3 place, float reach) {
    return mesh.NearestPoint(place, reach);
}
std::optional<Vector3> Navigation::NearestEdge(Vector3 place, float reach) {
    return mesh.NearestEdge(place, reach);
}
Vector3 Navigation::Slide(Vector3 from, Vector3 to) {
    return mesh.Slide(from, to);
}
void Navigation::Invalidate() {
    isOutdated = true;
}
int Navigation::Version() {
    return version;
}

void NavObstacle::OnFrame() {
    if (object->Position() != lastPosition || object->Rotation() != lastRotation) OnEnable();
}

void NavObstacle::OnEnable() {
    lastPosition = object->Position();
    lastRotation = object->Rotation();
    Navigation::Invalidate();
}

// The outline of a box seen from above, which turns with its object.
static Footprint FootprintOf(const SceneObject& object, Vector3 center, Vector3 size, int area) {
    Footprint footprint;
    footprint.area = area;
    const Vector2 signs[] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};
    for (size_t i = 0; i < 4; ++i)
        footprint.corners[i] =
            object.ToWorld(center + Vector3{signs[i].x * size.x, 0, signs[i].y * size.z} / 2)
                .Flat();
    return footprint;
}

static bool IsInTheWay(const Collider& collider) {
    if (collider.isTrigger || collider.GetBody() || !collider.blocksWays) return false;
    const Solid& solid = collider.CachedShape();
    float lowest = solid.center.y - solid.Reach().y, highest = solid.center.y + solid.Reach().y;
    return highest > 0.02f && lowest < 1;  // neither the floor nor a roof
}

static Footprint FootprintOf(const Collider& collider) {
    const Solid& solid = collider.CachedShape();
    Vector3 halfSize = solid.half + Vector3{solid.radius, 0, solid.radius};
    Footprint footprint;
    const Vector2 signs[] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};
    for (size_t i = 0; i < 4; ++i)
        footprint.corners[i] = (solid.center + solid.rotation * Vector3{signs[i].x * halfSize.x, 0,
                                                                        signs[i].y * halfSize.z})
                                   .Flat();
    return footprint;
}

void Navigation::RebuildIfChanged() {
    if (!std::exchange(isOutdated, false)) return;
    std::vector<Footprint> surfaces, cuts;
    float walkerWidth = 0;
    for (NavSurface* surface : Scenes::FindAll<NavSurface>()) {
        if (!surface->IsEnabled()) continue;
        surfaces.push_back(
            FootprintOf(*surface->object, {}, {surface->size.x, 0, surface->size.y}, 0));
        walkerWidth = std::max(walkerWidth, surface->walkerWidth);
    }
    if (!surfaces.empty()) {
        ColliderGrid::Refresh();
        for (Collider* collider : ColliderGrid::All())
            if (IsInTheWay(*collider)) cuts.push_back(FootprintOf(*collider));
        for (NavObstacle* obstacle : Scenes::FindAll<NavObstacle>())
            if (obstacle->IsEnabled())
                cuts.push_back(FootprintOf(*obstacle->object, obstacle->center, obstacle->size, 0));
        for (NavArea* area : Scenes::FindAll<NavArea>())
            if (area->IsEnabled())
                cuts.push_back(
                    FootprintOf(*area->object, {}, {area->size.x, 0, area->size.y}, area->area));
    }
    hasGround = mesh.Build(surfaces, cuts, walkerWidth);
    ++version;
}
