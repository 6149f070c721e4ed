// A gift beside the road of the chapter map.
#pragma once

#include "engine/Component.h"

class MapRewardUI : public Component {
public:
    bool available = false;  // the player has come this far
    struct {
        bool taken = false;
    } reward;
};
