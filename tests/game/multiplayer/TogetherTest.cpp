#include <doctest/doctest.h>

#include "tests/game/EnemyKinds.h"
#include "tests/game/multiplayer/Together.h"

static std::string Lines(const std::vector<std::string>& lines) {
    std::string all;
    for (const std::string& line : lines) all += line + "\n";
    return all;
}

TEST_CASE("Both players see the same fight") {
    for (const std::string& enemy : EnemyKinds()) {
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

TEST_CASE("Whoever loses the partner or the connection goes on alone") {
    constexpr int relay = 2;
    for (int killed : {0, 1, relay}) {
        for (float after : {2.0f, 8.5f, 8.8f}) {  // in the fight, and on the way to the next room
            CAPTURE(killed);
            CAPTURE(after);
            Together::Plan plan{{"Arena_A", "Arena_B"}, {"Beety", "Beety"}, 40};
            plan.isPlayed = true;
            plan.killed = killed;
            plan.killedAfter = after;
            Together run(plan);
            for (int player : {0, 1})
                if (player != killed)
                    CHECK(run.RoomsOf(player).starts_with("Arena_A Arena_B MenuScene "));
        }
    }
}

TEST_CASE("Whose hero dies leaves the run, and the partner goes on") {
    for (int fallen : {0, 1, Together::Both}) {
        CAPTURE(fallen);
        Together::Plan plan{{"Arena_A", "Arena_B"}, {"Beety", "Beety"}, 40};
        plan.isPlayed = true;
        plan.fallen = fallen;
        Together run(plan);
        for (int player : {0, 1}) {
            bool falls = player == fallen || fallen == Together::Both;
            const char* way = falls ? "Arena_A MenuScene " : "Arena_A Arena_B MenuScene ";
            CHECK(run.RoomsOf(player).starts_with(way));
        }
    }
}
