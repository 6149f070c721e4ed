// The geometry behind colliders. Every shape is a rounded box: a sphere has no extents, a capsule
// only one, a box no radius. So CastAgainst and GapBetween serve every kind of shape.
#pragma once

#include "engine/Math.h"

struct Solid {
    Vector3 center;
    Quaternion rotation;
    Vector3 half;      // half extents of the core
    float radius = 0;  // around the core

    bool IsRound() const { return half.x == 0 && half.z == 0; }  // a sphere or capsule
    Vector3 Reach() const;  // half the size of its axis-aligned bounding box
};

struct SolidHit {
    float distance = 0;
    Vector3 normal;  // points out of the shape that was hit
};

// Moves a point, or a sphere of the given radius, along a unit vector. Returns false if it misses
// the shape or starts inside it.
bool CastAgainst(const Solid& shape, Vector3 origin, Vector3 direction, float length, float radius,
                 SolidHit& hit);

// The distance between two shapes, or below 0 the depth of their overlap. The normal points from b
// to a; `point` is where they touch.
struct SolidGap {
    float distance = 0;
    Vector3 normal, point;
};
SolidGap GapBetween(const Solid& a, const Solid& b);
