// Each boss by himself, against somebody who reacts after a quarter of a second and somebody who
// never moves: ./test bench bosses. What they lose is told in parts of their health.
#include "engine/Random.h"
#include "tests/bench/Bench.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/bosses/BossFight.h"

namespace {
struct Outcome {
    double seconds = 0, lost = 0;  // percent
};

Outcome Fight(const std::string& boss, bool standsStill) {
    constexpr int fights = 5;
    Outcome mean;
    for (int seed = 1; seed <= fights; ++seed) {
        BossFight fight(boss.c_str());
        Chance().Seed(uint64_t(seed));
        fight.player.standsStill = standsStill;
        fight.player.reaction = 15;
        PlayerParameters& hero = *fight.Hero().Stats();
        hero.MaxHealth = hero.CurrentHP = 600;  // as he begins the game
        double lost = 0;
        mean.seconds += fight.Play([&] { lost += hero.MaxHealth - hero.CurrentHP; }) / fights;
        mean.lost += 100 * lost / hero.MaxHealth / fights;
    }
    return mean;
}
}  // namespace

BENCH(bosses_longest, "s") {
    double longest = 0;
    for (const std::string& name : Bosses()) {
        Outcome moving = Fight(name, false), standing = Fight(name, true);
        std::printf("    %s: %.0f s, lost %.0f %% by moving, %.0f %% by standing in %.0f s\n",
                    name.c_str(), moving.seconds, moving.lost, standing.lost, standing.seconds);
        longest = std::max(longest, moving.seconds);
    }
    return longest;
}
