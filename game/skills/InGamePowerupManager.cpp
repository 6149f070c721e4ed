#include "game/skills/InGamePowerupManager.h"

#include "engine/Describe.h"

DESCRIBE(InGamePowerupManager, Component)
