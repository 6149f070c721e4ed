// Power-ups chosen before a run. None can be chosen yet.
#pragma once

#include "engine/Object.h"

class PlayerBehavior;

class PowerUpControl {
public:
    static void StartRun(Ref<PlayerBehavior>) {}
};
