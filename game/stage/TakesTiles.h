// For what needs more than one tile of a room's plan: a saw its rail, fire balls their way.
#pragma once

#include <vector>

#include "engine/Math.h"

class TakesTiles {
public:
    // Their middles, in order. Inside the call that makes the room, before the first frame.
    virtual void TakeTiles(const std::vector<Vector3>& middles) = 0;

protected:
    ~TakesTiles() = default;
};
