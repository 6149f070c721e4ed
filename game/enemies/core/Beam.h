// A beam, one unit long at scale 1, that reaches forward to the first wall or the ground.
#pragma once

#include "engine/Component.h"

class Beam : public Component {
public:
    float UpdateLength();  // returns the new length

protected:
    void OnEnable() override { UpdateLength(); }
    void OnFrame() override { UpdateLength(); }
};
