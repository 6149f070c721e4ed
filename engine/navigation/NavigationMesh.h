// The walkable ground as a mesh of polygons.
#pragma once

#include <memory>

#include "engine/navigation/Navigation.h"

class dtNavMesh;
class dtNavMeshQuery;

struct Footprint {
    std::array<Vector3, 4> corners;  // at height 0, around the shape
    int area = 0;                    // 0 cuts a hole
};

class NavigationMesh {
public:
    NavigationMesh();
    ~NavigationMesh();

    // Builds the ground from `surfaces`; returns false if nothing of it is left after the cuts.
    bool Build(const std::vector<Footprint>& surfaces, const std::vector<Footprint>& cuts,
               float walkerRadius);

    NavPath Find(Vector3 from, Vector3 to, const AreaCosts& costs) const;
    std::optional<Vector3> NearestPoint(Vector3 place, float reach) const;
    std::optional<Vector3> NearestEdge(Vector3 place, float reach) const;
    Vector3 Slide(Vector3 from, Vector3 to) const;

private:
    std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> mesh;
    std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> query;
};
