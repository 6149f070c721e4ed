// A trap whose spikes rise and sink.
#pragma once

#include "engine/Component.h"

class SpikeMoving : public Component {
public:
    float TimeToShowSpikes = 0;  // seconds that the tips show as a warning
    bool IsUp() const { return _up; }

private:
    bool _up = false;
};
