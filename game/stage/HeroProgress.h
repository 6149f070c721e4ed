// What a hero has gained since his run began. Whoever's game ends within it has all of it again.
#pragma once

#include <vector>

#include "game/Enumerations.h"

class Player;

struct HeroProgress {
    int Level = 1;
    float Experience = 0;
    std::vector<::Skills> Skills;
    int Health = 0;
    int Coins = 0;

    void TakeFrom(const Player& hero);
    bool IsPossible() const;
    // Two steps: his bars look at the first in their first frame, and he has had his at the second.
    void GiveBack(Player& hero) const;
    void GiveBackSkills(Player& hero) const;

    bool operator==(const HeroProgress&) const = default;
};
