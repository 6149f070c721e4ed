#include <doctest/doctest.h>

#include "tests/game/multiplayer/Together.h"

static std::string Lines(const std::vector<std::string>& lines) {
    std::string all;
    for (const std::string& line : lines) all += line + "\n";
    return all;
}

TEST_CASE("Both players see the same fight") {
    for (const char* enemy : {"Beety", "Pepper"}) {
        CHECK(Lines(Together({enemy, enemy}, 20).Differences()) == "");
        CHECK(Lines(Together({enemy, enemy}, 20, 150, 0.05).Differences()) == "");
    }
}
