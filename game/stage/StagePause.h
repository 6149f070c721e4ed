// Whether the stage stands still. Without a stage nothing does.
#pragma once

bool IsStagePaused();
// A player who plays alone has pressed the pause button: shots wait. In all other pauses most of
// them vanish.
bool IsPausedByButton();
