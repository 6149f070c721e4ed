#include "engine/navigation/NavigationMesh.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>

static constexpr float CellSize = 0.125f, CellHeight = 0.1f;
static constexpr int GroundLayers = 5;  // in cell heights, from -0.5 up to the ground at 0
static constexpr int MaxPolygons = 4096, LongestPath = 512;

NavigationMesh::NavigationMesh()
    : mesh(nullptr, dtFreeNavMesh), query(nullptr, dtFreeNavMeshQuery) {}
NavigationMesh::~NavigationMesh() = default;

static std::array<float, 12> Flat(const Footprint& footprint) {
    std::array<float, 12> numbers{};
    for (size_t i = 0; i < 4; ++i) {
        numbers[i * 3] = footprint.corners[i].x;
        numbers[i * 3 + 2] = footprint.corners[i].z;
    }
    return numbers;
}

static void Mark(rcContext& context, rcCompactHeightfield& field, const Footprint& footprint,
                 int area) {
    std::array<float, 12> corners = Flat(footprint);
    rcMarkConvexPolyArea(&context, corners.data(), 4, -1, 2, static_cast<unsigned char>(area),
                         field);
}

// Fills in the parameters from which the library creates its navmesh.
static dtNavMeshCreateParams Describe(rcPolyMesh& polygons, float walkerRadius) {
    for (int i = 0; i < polygons.npolys; ++i) polygons.flags[i] = 1;  // 0 would make it impassable
    dtNavMeshCreateParams params{};
    params.verts = polygons.verts;
    params.vertCount = polygons.nverts;
    params.polys = polygons.polys;
    params.polyAreas = polygons.areas;
    params.polyFlags = polygons.flags;
    params.polyCount = polygons.npolys;
    params.nvp = polygons.nvp;
    params.walkableHeight = 1;
    params.walkableRadius = walkerRadius;
    params.walkableClimb = 0.2f;
    params.cs = CellSize;
    params.ch = CellHeight;
    params.buildBvTree = true;
    rcVcopy(params.bmin, polygons.bmin);
    rcVcopy(params.bmax, polygons.bmax);
    return params;
}

bool NavigationMesh::Build(const std::vector<Footprint>& surfaces,
                           const std::vector<Footprint>& cuts, float walkerRadius) {
    mesh = nullptr;
    query = nullptr;
    if (surfaces.empty()) return false;
    float low[3] = {1e9f, -0.5f, 1e9f}, high[3] = {-1e9f, 3, -1e9f};
    for (const Footprint& surface : surfaces) {
        for (const Vector3& corner : surface.corners) {
            low[0] = std::min(low[0], corner.x), low[2] = std::min(low[2], corner.z);
            high[0] = std::max(high[0], corner.x), high[2] = std::max(high[2], corner.z);
        }
    }
    rcContext context(false);
    int width = 0, depth = 0;
    rcCalcGridSize(low, high, CellSize, &width, &depth);
    std::unique_ptr<rcHeightfield, void (*)(rcHeightfield*)> solid(rcAllocHeightfield(),
                                                                   rcFreeHeightField);
    std::unique_ptr<rcCompactHeightfield, void (*)(rcCompactHeightfield*)> open(
        rcAllocCompactHeightfield(), rcFreeCompactHeightfield);
    std::unique_ptr<rcContourSet, void (*)(rcContourSet*)> outlines(rcAllocContourSet(),
                                                                    rcFreeContourSet);
    std::unique_ptr<rcPolyMesh, void (*)(rcPolyMesh*)> polygons(rcAllocPolyMesh(), rcFreePolyMesh);
    if (!rcCreateHeightfield(&context, *solid, width, depth, low, high, CellSize, CellHeight))
        return false;
    for (int z = 0; z < depth; ++z)
        for (int x = 0; x < width; ++x)
            rcAddSpan(&context, *solid, x, z, 0, GroundLayers, RC_WALKABLE_AREA, 1);
    if (!rcBuildCompactHeightfield(&context, 10, 2, *solid, *open)) return false;

    // The ground is whatever the surfaces cover. Then holes are cut, the edges are moved in by the
    // walkers' radius, and last the slow areas are marked.
    constexpr int Plain = RC_WALKABLE_AREA, Covered = RC_WALKABLE_AREA - 1;
    for (const Footprint& surface : surfaces) Mark(context, *open, surface, Covered);
    for (int i = 0; i < open->spanCount; ++i)
        open->areas[i] = open->areas[i] == Covered ? Plain : RC_NULL_AREA;
    for (const Footprint& cut : cuts)
        if (cut.area == 0) Mark(context, *open, cut, RC_NULL_AREA);
    rcErodeWalkableArea(&context, int(std::ceil(walkerRadius / CellSize - 0.01f)), *open);
    for (const Footprint& cut : cuts)
        if (cut.area > 0) Mark(context, *open, cut, cut.area);
    bool isBuilt = rcBuildDistanceField(&context, *open) &&
                   rcBuildRegions(&context, *open, 0, 8, 20) &&
                   rcBuildContours(&context, *open, 1.3f, 0, *outlines) &&
                   rcBuildPolyMesh(&context, *outlines, DT_VERTS_PER_POLYGON, *polygons);
    if (!isBuilt || polygons->npolys == 0) return false;

    dtNavMeshCreateParams params = Describe(*polygons, walkerRadius);
    unsigned char* data = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&params, &data, &size)) return false;
    dtNavMeshParams meshParams{};
    rcVcopy(meshParams.orig, low);
    meshParams.tileWidth = high[0] - low[0];
    meshParams.tileHeight = high[2] - low[2];
    meshParams.maxTiles = 1;
    meshParams.maxPolys = MaxPolygons;
    mesh.reset(dtAllocNavMesh());
    query.reset(dtAllocNavMeshQuery());
    return dtStatusSucceed(mesh->init(&meshParams)) &&
           dtStatusSucceed(mesh->addTile(data, size, DT_TILE_FREE_DATA, 0, nullptr)) &&
           dtStatusSucceed(query->init(mesh.get(), 2048));
}

namespace {
struct MeshPoint {
    dtPolyRef polygon = 0;
    float place[3] = {};
};
}  // namespace

static const dtQueryFilter plain;

static MeshPoint FindOnMesh(const dtNavMeshQuery& query, Vector3 place, float reach) {
    MeshPoint spot;
    float center[3] = {place.x, 0, place.z}, size[3] = {reach, 2, reach};
    // Also succeeds if nothing is found, and then leaves the polygon at 0.
    if (place.IsFinite()) query.findNearestPoly(center, size, &plain, &spot.polygon, spot.place);
    return spot;
}

static Vector3 ToVector(const float* place) {
    return {place[0], 0, place[2]};
}

NavPath NavigationMesh::Find(Vector3 from, Vector3 to, const AreaCosts& costs) const {
    NavPath result;
    if (!query) return result;
    MeshPoint start = FindOnMesh(*query, from, 2), end = FindOnMesh(*query, to, 2);
    if (!start.polygon || !end.polygon) return result;
    dtQueryFilter filter;
    for (int area = 1; area < int(costs.areas.size()); ++area)
        filter.setAreaCost(area, costs.areas[size_t(area)]);
    dtPolyRef path[LongestPath];
    int count = 0;
    dtStatus status = query->findPath(start.polygon, end.polygon, start.place, end.place, &filter,
                                      path, &count, LongestPath);
    if (dtStatusFailed(status) || count == 0) return result;
    bool isComplete = path[count - 1] == end.polygon;
    if (!isComplete) query->closestPointOnPoly(path[count - 1], end.place, end.place, nullptr);
    float corners[LongestPath * 3];
    int cornerCount = 0;
    query->findStraightPath(start.place, end.place, path, count, corners, nullptr, nullptr,
                            &cornerCount, LongestPath);
    for (int i = 0; i < cornerCount; ++i) result.corners.push_back(ToVector(corners + i * 3));
    result.kind = isComplete ? NavPath::Kind::Complete : NavPath::Kind::Partial;
    return result;
}

std::optional<Vector3> NavigationMesh::NearestPoint(Vector3 place, float reach) const {
    if (!query) return std::nullopt;
    MeshPoint spot = FindOnMesh(*query, place, reach);
    if (!spot.polygon) return std::nullopt;
    return ToVector(spot.place);
}

std::optional<Vector3> NavigationMesh::NearestEdge(Vector3 place, float reach) const {
    if (!query) return std::nullopt;
    MeshPoint spot = FindOnMesh(*query, place, reach);
    float distance = 0, edge[3], normal[3];
    if (!spot.polygon || dtStatusFailed(query->findDistanceToWall(spot.polygon, spot.place, reach,
                                                                  &plain, &distance, edge, normal)))
        return std::nullopt;
    return ToVector(edge);
}

Vector3 NavigationMesh::Slide(Vector3 from, Vector3 to) const {
    MeshPoint start = query ? FindOnMesh(*query, from, 0.3f) : MeshPoint();
    if (!start.polygon || !to.IsFinite()) return to;  // off the ground, movement is not restricted
    float end[3] = {to.x, 0, to.z}, reached[3];
    dtPolyRef visited[16];
    int count = 0;
    if (dtStatusFailed(query->moveAlongSurface(start.polygon, start.place, end, &plain, reached,
                                               visited, &count, 16)))
        return to;
    return {reached[0], to.y, reached[2]};
}
