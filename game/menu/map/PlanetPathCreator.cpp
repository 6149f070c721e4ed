#include "game/menu/map/PlanetPathCreator.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/rendering/BuiltMesh.h"
#include "game/menu/map/PlanetSystemControler.h"
#include "game/menu/map/RoadMesh.h"

DESCRIBE(PlanetPathCreator, Component, ControlPointDelimeter)
DESCRIBE(PlanetRoadCreator, Component, Spaceing, RoadWidth)

void PlanetPathCreator::CreatePath() {
    Vector3 at = object->Position();
    auto around = [&](float x, float z) { return Vector3{at.x + x, 0, at.z + z}; };
    path = PlanetPath({around(-1, 0), around(-0.5f, 0.5f), around(0.5f, -0.5f), around(1, 0)});
}

void PlanetPathCreator::CreatePath(Vector3 center) {
    const PlanetSystemControler& map = *PlanetSystemControler::Instance;
    Vector2 sides = map.PlanetSphereXDelimeter;
    float from = sides.y, to = sides.x, out = ControlPointDelimeter;
    if (map.Side()) {
        std::swap(from, to);
        out = -out;
    }
    auto along = [&](float x, float fraction) {
        return Vector3{center.x + x, 0, center.z + fraction * map.PlanetDistance};
    };
    path = PlanetPath({along(from, -0.5f), along(out, -0.1f), along(-out, 0.1f), along(to, 0.5f)});
}

void PlanetRoadCreator::UpdateRoad() {
    const PlanetPath& path = object->Get<PlanetPathCreator>()->path;
    object->Get<BuiltMesh>()->mesh =
        MakeRoad(path.CalculateEvenlySpacedPoints(Spaceing), RoadWidth, path.IsClosed());
}
