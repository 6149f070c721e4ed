// What the partner tells about the waves of the cart escort.
#pragma once

#include "engine/Component.h"

class SharedCartWaves : public Component {
public:
    void TriggeredWaveCartDefence(int orderNumber);
    void SpawnNextWaveSituation();
    void InitializeLevelParametersForWavecartDefence();  // a wave has come

private:
    Routine RegisterWave();
};
