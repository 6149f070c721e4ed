// The wave spawner of the cart escort; exists only in that mode.
#pragma once

#include "engine/Component.h"

class WaveControlCartDefence : public Component {
public:
    static inline Ref<WaveControlCartDefence> Instance;
};
