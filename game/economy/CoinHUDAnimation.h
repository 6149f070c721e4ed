// Counts the stage's coins up on the screen and adds them to the run's.
#pragma once

#include "engine/Component.h"

class CoinHUDAnimation : public Component {
public:
    static inline Ref<CoinHUDAnimation> Instance;
    void Shake(int) {}
};
