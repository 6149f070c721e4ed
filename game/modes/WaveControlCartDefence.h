// The wave spawner of the cart escort; exists only in that mode.
#pragma once

#include "engine/Component.h"

class WaveControlCartDefence : public Component {
public:
    static inline Ref<WaveControlCartDefence> Instance;

    int CurrentWaveIndex = 0;  // the next one
    int NumberOfWaves() const { return 0; }
    int NumberOfEnemiesInWave(int) const { return 0; }
    void SpawnNextWave(int) {}  // after so many seconds
};
