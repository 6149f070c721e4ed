// A puddle that poisons players who step into it.
#pragma once

#include "engine/Component.h"

class WormFireGround : public Component {
public:
    float TimeToDisappear = 3;  // seconds

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
};
