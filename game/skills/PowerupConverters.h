// Make power-ups from their kinds: those chosen before a run, and those found in a level.
#pragma once

#include "engine/Component.h"

class PowerUpConverter : public Component {
public:
    static inline Ref<PowerUpConverter> Instance;
};

class InGamePowerupConverter : public Component {
public:
    static inline Ref<InGamePowerupConverter> Instance;
};
