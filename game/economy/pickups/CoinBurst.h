// Throws coins or gems onto the ground, for the eye.
#pragma once

#include "engine/Component.h"

class CoinBurst : public Component {
public:
    void ActivateEffect(int /*count*/, bool /*isCoins*/) {}
};
