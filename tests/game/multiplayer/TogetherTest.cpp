#include <doctest/doctest.h>

#include "tests/game/multiplayer/Together.h"

static std::string Lines(const std::vector<std::string>& lines) {
    std::string all;
    for (const std::string& line : lines) all += line + "\n";
    return all;
}

TEST_CASE("Both players see the same fight") {
    for (std::string enemy : {"Beety", "Pepper", "Rocky", "Slime", "Zudir"}) {
        CAPTURE(enemy);
        CHECK(Lines(Together({enemy, enemy}, 20).Differences()) == "");
        CHECK(Lines(Together({enemy}, 20, 150, 0.05).Differences()) == "");
    }
}

TEST_CASE("Two players go from room to room together") {
    Together run = Together::Run({"Arena_A", "Arena_B", "Arena_C"}, {"Beety"}, 60);
    CHECK(run.RoomsOf(0) == "Arena_A Arena_B Arena_C ");
    CHECK(run.RoomsOf(1) == "Arena_A Arena_B Arena_C ");
}

TEST_CASE("Whoever loses the partner in the middle of a fight goes on alone") {
    for (int killed : {0, 1}) {
        CAPTURE(killed);
        Together::Plan plan{{"Arena_A", "Arena_B"}, {"Beety", "Beety", "Beety"}, 60};
        plan.isPlayed = true;
        plan.killed = killed;
        plan.killedAfter = 2;
        Together run(plan);
        CHECK(run.RoomsOf(killed) == "Arena_A ");
        CHECK(run.RoomsOf(1 - killed).starts_with("Arena_A Arena_B "));
    }
}
