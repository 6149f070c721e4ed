// The power-ups chosen before a run.
#pragma once

#include "engine/Component.h"

class PlayerBehavior;

class PowerUpControl {
public:
    static inline int SpentAmountOfDiamonds = 0;  // set aside until the run begins
    static void StartRun(Ref<PlayerBehavior>) {}
};
