#include "tests/bench/Modes.h"

static void PlayAsEver(ScriptedPlayer&, unsigned) {}
static void StandStill(ScriptedPlayer& hands, unsigned) {
    hands.standsStill = true;
}
static Mode jungle("jungle party", ChallengeRuns(3), PlayAsEver, StandStill);
static Mode desert("desert party", ChallengeRuns(4), PlayAsEver, StandStill);
static Mode snow("snow party", ChallengeRuns(5), PlayAsEver, StandStill);
