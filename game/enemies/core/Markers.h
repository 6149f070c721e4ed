// What signs and markers on the ground do besides.
#pragma once

#include <limits>

#include "engine/Component.h"
#include "engine/Object.h"

// On a sign that lies forward: it ends where the arena does, however it turns.
class EndsAtWall : public Component {
public:
    float Longest = std::numeric_limits<float>::infinity();
    bool KeepsShape = false;  // a shorter one is narrower, too

protected:
    void OnFrame() override;
};

// On what an animator moves: it stands still while the stage is paused.
class WaitsInPauses : public Component {
protected:
    void OnFrame() override;
};
