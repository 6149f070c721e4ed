// Extra behaviour for signs and markers on the ground.
#pragma once

#include <limits>

#include "engine/Component.h"
#include "engine/Object.h"

// For a sign that extends forward: ends it at the edge of the arena, whichever way it turns.
class EndsAtWall : public Component {
public:
    float Longest = std::numeric_limits<float>::infinity();
    bool KeepsShape = false;  // narrows the sign as it gets shorter

protected:
    void OnFrame() override;
};

// For anything moved by an animator: stops it while the stage is paused.
class WaitsInPauses : public Component {
protected:
    void OnFrame() override;
};
