// The hero's secondary attacks.
#pragma once

#include "engine/Component.h"

class SpecialAttacks : public Component {
public:
    bool DoSpecialAttack = false;  // charged
    bool WaitForMove = false;      // fires now
};
