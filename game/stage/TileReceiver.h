// For objects that span several tiles of a room's plan: a saw's rail, the path of fire balls.
#pragma once

#include <vector>

#include "engine/Math.h"

class TileReceiver {
public:
    // The centres of the tiles, in order. Called right after creation, before the first frame.
    virtual void ReceiveTiles(const std::vector<Vector3>& middles) = 0;

protected:
    ~TileReceiver() = default;
};
