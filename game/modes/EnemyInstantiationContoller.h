// The wave spawner of last man standing; exists only in that mode.
#pragma once

#include "engine/Component.h"

class EnemyInstantiationContoller : public Component {
public:
    static inline Ref<EnemyInstantiationContoller> Instance;
    int waveIndex = 0;
    int WaveCount() const { return 0; }
};
