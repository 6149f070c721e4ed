// Timed power-ups picked up in a level.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class InGamePowerupManager : public Component {
public:
    bool IsPowerupActive(InGamePowerup) const { return false; }
};
