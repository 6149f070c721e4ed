// A beam, one unit long at scale 1: it reaches forward to the first wall or the ground.
#pragma once

#include "engine/Component.h"

class Beam : public Component {
public:
    float Reach();  // how long it is now

protected:
    void OnEnable() override { Reach(); }
    void OnFrame() override { Reach(); }
};
