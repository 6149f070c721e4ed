// Whether the stage is paused; never the case without a stage.
#pragma once

#include "engine/Routine.h"

bool IsStagePaused();
// The pause button was pressed in single player: projectiles wait. In all other pauses, most of
// them vanish.
bool IsPausedByButton();
// Waits for that long, not counting any time in which the stage is paused.
Routine StageSeconds(float seconds);
