// Looks for a partner for an event; without one, the bot comes along.
#pragma once

#include "engine/Component.h"

class LauncherMultiplayer : public Component {
public:
    int MaxPlayersPerRoom = 2;

    void FindMatch() {}  // for the run that has been prepared
};
