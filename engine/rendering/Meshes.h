// The primitives as low-poly meshes. A vertex is at `core` times the shape's half size plus
// `normal` times its bevel, so one mesh serves every size without distorting the bevel.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Math.h"

// Globe and Disc are finer versions of Ball and Cylinder, for shapes that fill much of the screen.
enum class Primitive { Box, Ball, Capsule, Cylinder, Cone, Wedge, Ring, Globe, Disc };
inline constexpr int PrimitiveCount = 9;

struct MeshVertex {
    Vector3 core, normal;
    bool operator==(const MeshVertex&) const = default;
};
struct Mesh {
    std::vector<MeshVertex> vertices;
    std::vector<uint16_t> triangles;  // counter-clockwise seen from outside
};

// The coarse version is for shapes that are small on screen, and for shadows.
Mesh MakeMesh(Primitive primitive, bool isFine);
