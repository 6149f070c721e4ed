// Small helpers of stage scenes.
#pragma once

#include "engine/Component.h"

// Takes its object away after a time that stands still while the stage is paused.
class DestroyObjectOverTime : public Component {
public:
    float TimeForDestroy = 1;

protected:
    void OnFrame() override;
};
