// The ground of a road along a line of places.
#pragma once

#include <vector>

#include "engine/Math.h"

struct Mesh;

Mesh MakeRoad(const std::vector<Vector3>& places, float width, bool isClosed = false);
