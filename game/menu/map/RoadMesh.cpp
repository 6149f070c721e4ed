#include "game/menu/map/RoadMesh.h"

#include "engine/rendering/Meshes.h"

// Each point gets a vertex on its left and one on its right.
Mesh MakeRoad(const std::vector<Vector3>& points, float width, bool isClosed) {
    Mesh road;
    size_t count = points.size();
    if (count < 2) return road;
    for (size_t i = 0; i < count; ++i) {
        Vector3 here = points[i], forward;
        if (i + 1 < count || isClosed) forward += points[(i + 1) % count] - here;
        if (i > 0 || isClosed) forward += here - points[(i + count - 1) % count];
        forward = forward.Normalized();
        Vector3 left = Vector3{-forward.z, 0, forward.x} * (width / 2);
        road.vertices.push_back({here + left, Vector3::Up()});
        road.vertices.push_back({here - left, Vector3::Up()});
    }
    size_t corners = 2 * count;
    for (size_t k = 0; k < (isClosed ? corners : corners - 2); k += 2)
        for (size_t corner : {k, k + 2, k + 1, k + 1, k + 2, k + 3})
            road.triangles.push_back(uint16_t(corner % corners));
    return road;
}
