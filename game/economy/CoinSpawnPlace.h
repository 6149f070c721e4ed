// The place where a dead enemy's coins spring up.
#pragma once

#include "engine/Component.h"

class CoinSpawnPlace : public Component {
public:
    int _layer = 0;  // the enemy's; a boss's makes it a fountain
};
