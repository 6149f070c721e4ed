// Spins unless the stage is paused: saws, propellers, thrown objects.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Spinning : public Component {
public:
    Vector3 Speed{0, 360, 0};  // degrees a second about each axis

protected:
    void OnFrame() override;
};
