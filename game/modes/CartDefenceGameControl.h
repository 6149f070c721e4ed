// The stage controller of the cart escort; exists only in that mode.
#pragma once

#include "game/stage/GameControl.h"

// Lies on the track and brings the next enemies.
class WaveTriggerCartDefence : public Component {
public:
    int OrderNumber = 0;  // the same on both clients
    void DoOnTrigger() {}
};

class CartDefenceGameControl : public GameControl {
public:
    std::vector<Ref<class WaveTriggerCartDefence>> WaveTriggerCartDefence;
};
