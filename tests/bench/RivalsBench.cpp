// ./test bench rivals: last man standing and duels between a sensible player and one who only
// stands there and shoots. The sensible one should win at least 10 of 12.
#define DOCTEST_CONFIG_DISABLE  // the test headers use doctest, but a benchmark runs no tests
#include "tests/ParallelRunner.h"
#include "tests/bench/Bench.h"
#include "tests/game/modes/Rivals.h"

BENCH(rivals, "matches played") {
    constexpr unsigned matches = 12;
    ParallelRunner all;
    int count = 0;
    for (const char* room : {"Last_Clearing", "Last_Dunes", "Duel_Ruins", "Duel_Ice"})
        for (unsigned seed = 1; seed <= matches; ++seed, ++count)
            all.Add([=] {
                int sensible = int(seed % 2);
                std::string history = Together(Rivals(room, sensible, seed)).HistoryOf(sensible);
                std::string outcome =
                    history.substr(std::min(history.find(' ') + 1, history.size()));
                return Text(seed > 1 ? "" : Text("\n    ", room, ":"), " ",
                            outcome.substr(0, outcome.find(' ')));
            });
    std::puts(all.Run().c_str());
    return count;
}
