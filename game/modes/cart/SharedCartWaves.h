// Remote calls from the partner about the waves of the cart escort.
#pragma once

#include "engine/Component.h"

class SharedCartWaves : public Component {
public:
    void TriggeredWaveCartDefence(int orderNumber);
    void SpawnNextWaveSituation();
    void InitializeLevelParametersForWavecartDefence();  // a wave has spawned

private:
    Routine RegisterWave();
};
