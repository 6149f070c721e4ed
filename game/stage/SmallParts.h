// Small helpers of stage scenes.
#pragma once

#include "engine/Component.h"

// Destroys its object after a delay, which stops while the stage is paused.
class DestroyObjectOverTime : public Component {
public:
    float TimeForDestroy = 1;

protected:
    void OnFrame() override;
};
