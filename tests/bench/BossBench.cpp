// Every boss as players meet him, at his place in a run, by somebody who moves and somebody who
// never does. ./test bench bosses: mid bosses take 30 to 45 seconds, last ones 40 to 60. Who moves
// loses 25 to 40 % to a last one, who stands still more than he has.
#define DOCTEST_CONFIG_DISABLE  // only the session is wanted of its header
#include "tests/bench/Run.h"

BENCH(bosses, "of them") {
    size_t count = 0;
    for (bool standsStill : {false, true}) {
        RunTally runs = PlayRuns({.standsStill = standsStill, .meetsOnlyBosses = true},
                                 Bench::words.empty() ? 24 : 60);
        std::puts(standsStill ? "  By standing:" : "  By moving:");
        ShowRooms(runs);
        count = runs.rooms.size();
    }
    return double(count);
}
