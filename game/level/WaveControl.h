// The wave spawner of a level; exists only in levels with waves.
#pragma once

#include "engine/Component.h"

class WaveControl : public Component {
public:
    static inline Ref<WaveControl> Instance;
    bool LevelFinished = false;
};
