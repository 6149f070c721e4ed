// Every boss as players meet him, at his place in a run, by somebody who moves and somebody who
// never does. ./test bench bosses: mid bosses take 30 to 45 seconds, last ones 40 to 60. Who moves
// loses 15 to 40 %, who stands still more than he has.
// ./test bench bosses Vivivu Vore: these alone, by their templates.
#define DOCTEST_CONFIG_DISABLE  // only the session is wanted of its header
#include "tests/bench/Run.h"

static size_t Meet(const std::string& boss) {  // or all of them, without a name
    size_t count = 0;
    for (bool standsStill : {false, true}) {
        RunTally runs =
            PlayRuns({.standsStill = standsStill, .meetsOnlyBosses = true, .boss = boss}, 24);
        std::puts(standsStill ? "  By standing:" : "  By moving:");
        ShowRooms(runs);
        count = runs.rooms.size();
    }
    return count;
}

BENCH(bosses, "of them") {
    if (Bench::words.empty()) return double(Meet(""));
    for (const std::string& boss : Bench::words) Meet(boss);
    return double(Bench::words.size());
}
