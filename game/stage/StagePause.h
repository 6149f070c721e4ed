// Whether the stage stands still. Without a stage nothing does.
#pragma once

#include "engine/Routine.h"

bool IsStagePaused();
// A player who plays alone has pressed the pause button: shots wait. In all other pauses most of
// them vanish.
bool IsPausedByButton();
// A wait that stands still with the stage.
Routine StageSeconds(float seconds);
