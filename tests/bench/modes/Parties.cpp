#include "tests/bench/Modes.h"

static void PlayNormally(ScriptedPlayer&, unsigned) {}
static void StandStill(ScriptedPlayer& player, unsigned) {
    player.standsStill = true;
}
static Mode jungle("jungle party", ChallengeRuns(3), PlayNormally, StandStill);
static Mode desert("desert party", ChallengeRuns(4), PlayNormally, StandStill);
static Mode snow("snow party", ChallengeRuns(5), PlayNormally, StandStill);
