// Turns by itself while the stage runs: saws, propellers, thrown things.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Spinning : public Component {
public:
    Vector3 Speed{0, 360, 0};  // degrees a second about each axis

protected:
    void OnFrame() override;
};
