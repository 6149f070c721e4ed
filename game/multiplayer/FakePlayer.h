// The other human player's puppet on this client.
#pragma once

#include "engine/Component.h"

class FakePlayer : public Component {
public:
    bool FakePlayerDied = false;
};
