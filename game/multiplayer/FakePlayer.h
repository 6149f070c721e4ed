// The other human player's puppet on this client. There is none until two can play together.
#pragma once

#include "engine/Component.h"

class FakePlayer : public Component {
public:
    bool FakePlayerDied = false;
};
