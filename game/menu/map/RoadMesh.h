// Builds the surface of a road along a line of points.
#pragma once

#include <vector>

#include "engine/Math.h"

struct Mesh;

Mesh MakeRoad(const std::vector<Vector3>& points, float width, bool isClosed = false);
