// The wave spawner of a level; exists only in levels with waves.
#pragma once

#include "engine/Component.h"

class WaveControl : public Component {
public:
    static inline Ref<WaveControl> Instance;
    bool LevelFinished = false;
    int CurrentWaveIndex = 0, NumberOfWaves = 0;  // the next one to come, of how many
    int WaveSpawnTimer = 0;                       // seconds between two waves
    float RemainingWaveTimer = 0;                 // until the next one
};
