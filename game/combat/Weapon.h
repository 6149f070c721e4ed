// What a player-side character shoots with.
#pragma once

#include "engine/Component.h"

class Weapon : public Component {
public:
    bool PlayerHasMultishot = false;
};
