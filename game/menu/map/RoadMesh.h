// Builds the surface of a road along a line of points.
#pragma once

#include <vector>

#include "engine/Math.h"

struct Mesh;

Mesh MakeRoad(const std::vector<Vector3>& places, float width, bool isClosed = false);
