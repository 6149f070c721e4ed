// Every boss at its usual place in a run, fought by a player who moves and by one who never does.
// ./test bench bosses: mid bosses should take 30 to 45 seconds, last ones 40 to 60. A player who
// moves should lose 15 to 40 % of the health, one who stands still more than all of it.
// ./test bench bosses Vivivu Vore: only these, by template name.
#define DOCTEST_CONFIG_DISABLE  // the test headers use doctest, but a benchmark runs no tests
#include "tests/bench/Run.h"

static size_t FightBosses(const std::string& boss) {  // all bosses if the name is empty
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
    if (Bench::arguments.empty()) return double(FightBosses(""));
    for (const std::string& boss : Bench::arguments) FightBosses(boss);
    return double(Bench::arguments.size());
}
