// Makes the power-ups chosen before a run from their kinds.
#pragma once

#include "engine/Component.h"

class PowerUpConverter : public Component {
public:
    static inline Ref<PowerUpConverter> Instance;
};
