// A beam, one unit long at scale 1, that reaches forward to the first wall or the ground.
#pragma once

#include "engine/Component.h"

class Beam : public Component {
public:
    float Reach();  // updates the length and returns it

protected:
    void OnEnable() override { Reach(); }
    void OnFrame() override { Reach(); }
};
