#include "engine/rendering/Meshes.h"

static void AddTriangle(Mesh& mesh, int a, int b, int c) {
    auto at = [&](int i) { return mesh.vertices[i].core + mesh.vertices[i].normal * 0.3f; };
    Vector3 side = Cross(at(b) - at(a), at(c) - at(a));
    Vector3 outside = mesh.vertices[a].normal + mesh.vertices[b].normal + mesh.vertices[c].normal;
    if (Dot(side, outside) < 0) std::swap(b, c);
    for (int i : {a, b, c}) mesh.triangles.push_back(uint16_t(i));
}

// Builds a solid from flat faces, each given as a loop of corners. Every face has its own vertices,
// and strips between the faces form the bevelled edges.
static Mesh MakeFaceted(const std::vector<Vector3>& corners,
                        const std::vector<std::vector<int>>& faces) {
    Mesh mesh;
    Vector3 center;
    for (const Vector3& corner : corners) center += corner / float(corners.size());
    std::vector<std::vector<int>> indices(faces.size(), std::vector<int>(corners.size(), -1));
    for (size_t f = 0; f < faces.size(); ++f) {
        const std::vector<int>& face = faces[f];
        Vector3 a = corners[face[0]], b = corners[face[1]], c = corners[face[2]];
        Vector3 normal = Cross(b - a, c - a).Normalized(), middle;
        for (int corner : face) middle += corners[corner] - center;
        if (Dot(normal, middle) < 0) normal = -normal;
        for (int corner : face) {
            indices[f][corner] = int(mesh.vertices.size());
            mesh.vertices.push_back({corners[corner], normal});
        }
        for (size_t i = 2; i < face.size(); ++i)
            AddTriangle(mesh, indices[f][face[0]], indices[f][face[i - 1]], indices[f][face[i]]);
    }
    for (size_t f = 0; f < faces.size(); ++f)
        for (size_t i = 0; i < faces[f].size(); ++i) {
            int from = faces[f][i], to = faces[f][(i + 1) % faces[f].size()];
            for (size_t other = f + 1; other < faces.size(); ++other) {
                const std::vector<int>& there = indices[other];
                if (there[from] < 0 || there[to] < 0) continue;
                AddTriangle(mesh, indices[f][from], indices[f][to], there[to]);
                AddTriangle(mesh, indices[f][from], there[to], there[from]);
            }
        }
    for (size_t corner = 0; corner < corners.size(); ++corner) {
        std::vector<int> around;
        for (const std::vector<int>& there : indices)
            if (there[corner] >= 0) around.push_back(there[corner]);
        AddTriangle(mesh, around[0], around[1], around[2]);
    }
    return mesh;
}

struct OutlinePoint {
    float radius, height;
    float outwards, upwards;  // the normal
    bool IsPole() const { return radius == 0 && outwards == 0; }
};

// Small boxes don't show their bevels, so eight vertices are enough.
static Mesh MakeSmallBox() {
    Mesh mesh;
    for (int corner = 0; corner < 8; ++corner) {
        Vector3 at{corner & 1 ? 1.0f : -1.0f, corner & 2 ? 1.0f : -1.0f, corner & 4 ? 1.0f : -1.0f};
        mesh.vertices.push_back({at, at.Normalized()});
    }
    for (int axis : {1, 2, 4})
        for (int side : {0, axis}) {
            int across = axis == 4 ? 1 : axis * 2, up = 7 - axis - across;
            AddTriangle(mesh, side, side + across, side + across + up);
            AddTriangle(mesh, side, side + across + up, side + up);
        }
    return mesh;
}

// Revolves an outline, given from top to bottom, around the vertical axis.
static Mesh MakeRevolved(int sides, const std::vector<OutlinePoint>& outline) {
    Mesh mesh;
    std::vector<int> starts;
    for (const OutlinePoint& point : outline) {
        starts.push_back(int(mesh.vertices.size()));
        for (int side = 0; side < (point.IsPole() ? 1 : sides); ++side) {
            float angle = 2 * Pi * float(side) / float(sides);
            float x = std::cos(angle), z = std::sin(angle);
            mesh.vertices.push_back({{point.radius * x, point.height, point.radius * z},
                                     {point.outwards * x, point.upwards, point.outwards * z}});
        }
    }
    for (size_t ring = 0; ring + 1 < outline.size(); ++ring)
        for (int side = 0; side < sides; ++side) {
            auto index = [&](size_t of, int number) {
                return starts[of] + (outline[of].IsPole() ? 0 : number % sides);
            };
            int a = index(ring, side), b = index(ring, side + 1);
            int c = index(ring + 1, side), d = index(ring + 1, side + 1);
            if (a != b) AddTriangle(mesh, a, b, d);
            if (c != d) AddTriangle(mesh, a, d, c);
        }
    return mesh;
}

// For a capsule, the two halves are moved apart, with a straight section in between.
static Mesh MakeRound(int sides, int rings, bool isCapsule) {
    std::vector<OutlinePoint> outline;
    for (int ring = 0; ring <= rings; ++ring) {
        float angle = Pi * float(ring) / float(rings);
        bool isPole = ring == 0 || ring == rings;
        float height = isCapsule ? (2 * ring <= rings ? 1.0f : -1.0f) : 0.0f;
        outline.push_back({0, height, isPole ? 0 : std::sin(angle), std::cos(angle)});
        if (isCapsule && 2 * ring == rings) outline.push_back({0, -1, 1, 0});
    }
    return MakeRevolved(sides, outline);
}

static Mesh MakeRing(int sides, int tubeSides) {
    Mesh mesh;
    for (int side = 0; side < sides; ++side)
        for (int around = 0; around < tubeSides; ++around) {
            float angle = 2 * Pi * float(side) / float(sides);
            float tube = 2 * Pi * float(around) / float(tubeSides);
            Vector3 out{std::cos(angle), 0, std::sin(angle)};
            mesh.vertices.push_back({out, out * std::cos(tube) + Vector3::Up() * std::sin(tube)});
        }
    for (int side = 0; side < sides; ++side)
        for (int around = 0; around < tubeSides; ++around) {
            int next = (side + 1) % sides * tubeSides, here = side * tubeSides;
            int above = (around + 1) % tubeSides;
            AddTriangle(mesh, here + around, next + around, next + above);
            AddTriangle(mesh, here + around, next + above, here + above);
        }
    return mesh;
}

static Mesh MakeCylinder(int sides) {
    return MakeRevolved(
        sides,
        {{0, 1, 0, 1}, {1, 1, 0, 1}, {1, 1, 1, 0}, {1, -1, 1, 0}, {1, -1, 0, -1}, {0, -1, 0, -1}});
}

Mesh MakeMesh(Primitive primitive, bool isFine) {
    switch (primitive) {
        case Primitive::Box:
            if (!isFine) return MakeSmallBox();
            return MakeFaceted({{-1, -1, -1},
                                {1, -1, -1},
                                {1, -1, 1},
                                {-1, -1, 1},
                                {-1, 1, -1},
                                {1, 1, -1},
                                {1, 1, 1},
                                {-1, 1, 1}},
                               {{0, 1, 2, 3},
                                {4, 5, 6, 7},
                                {0, 1, 5, 4},
                                {1, 2, 6, 5},
                                {2, 3, 7, 6},
                                {3, 0, 4, 7}});
        case Primitive::Wedge:
            return MakeFaceted(
                {{-1, -1, -1}, {1, -1, -1}, {1, -1, 1}, {-1, -1, 1}, {-1, 1, -1}, {1, 1, -1}},
                {{0, 1, 2, 3}, {0, 1, 5, 4}, {2, 3, 4, 5}, {1, 2, 5}, {3, 0, 4}});
        case Primitive::Ball:
            return isFine ? MakeRound(14, 8, false) : MakeRound(9, 5, false);
        case Primitive::Capsule:
            return isFine ? MakeRound(10, 6, true) : MakeRound(5, 4, true);
        case Primitive::Cylinder:
            return MakeCylinder(isFine ? 14 : 8);
        case Primitive::Cone:
            return MakeRevolved(isFine ? 12 : 6, {{0, 1, 0, 1},
                                                  {0, 1, 0.9f, 0.43f},
                                                  {1, -1, 0.9f, 0.43f},
                                                  {1, -1, 0, -1},
                                                  {0, -1, 0, -1}});
        case Primitive::Ring:
            return isFine ? MakeRing(26, 6) : MakeRing(10, 4);
        case Primitive::Globe:
            return isFine ? MakeRound(36, 20, false) : MakeRound(14, 8, false);
        case Primitive::Disc:
            return MakeCylinder(isFine ? 40 : 14);
    }
    return {};
}
