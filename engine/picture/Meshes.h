// The primitives as lean meshes. A vertex lies at `core` times the shape's half size plus `normal`
// times its bevel, so that one mesh serves every size with a true bevel.
#pragma once

#include <vector>

#include "engine/Math.h"

// Globe and disc are a ball and a cylinder that take up much of the screen.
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

// The coarse one is for what is small on the screen, and for shadows.
Mesh MakeMesh(Primitive primitive, bool isFine);
