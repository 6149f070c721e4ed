// Makes the power-ups found in a level from their kinds.
#pragma once

#include "engine/Component.h"

class InGamePowerupConverter : public Component {
public:
    static inline Ref<InGamePowerupConverter> Instance;
};
