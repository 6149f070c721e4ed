// ./test bench firstrun: the first run from an empty profile, played by 200 restless players. None
// of them may get stuck. To watch single players, add their numbers: "firstrun 1628".
#define DOCTEST_CONFIG_DISABLE  // the test headers use doctest, but a benchmark runs no tests
#include "tests/ParallelRunner.h"
#include "tests/bench/Bench.h"
#include "tests/game/onboarding/RestlessPlayer.h"

BENCH(firstrun_stuck, "players") {
    std::vector<std::string> seeds = Bench::arguments;
    for (int seed = 1; Bench::arguments.empty() && seed <= 200; ++seed) seeds.push_back(Text(seed));
    ParallelRunner all;
    for (const std::string& seed : seeds)
        all.Add([seed] {
            std::string trouble = RestlessPlayer(unsigned(std::stoul(seed))).Play();
            return trouble.empty() ? "" : Text("Player ", seed, " ", trouble);
        });
    std::string found = all.Run();
    std::puts(found.c_str());
    int stuck = 0;
    for (std::string_view word : {"Player ", "crashed"})
        for (size_t at = 0; (at = found.find(word, at)) != found.npos; ++at) ++stuck;
    return stuck;
}
