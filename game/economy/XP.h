// A coin that lies in the level.
#pragma once

#include "engine/Component.h"

class XP : public Component {  // a coin that lies in the level
public:
    void ManualCoinGather() {}
};
