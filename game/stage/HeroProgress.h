// What the hero has gained since the run began. Restored if the game was closed during the run.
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

    void Capture(const Player& hero);
    bool IsPlausible() const;
    // Call `Restore` before the first frame of the hero's bars, and `RestoreSkills` after his own.
    void Restore(Player& hero) const;
    void RestoreSkills(Player& hero) const;

    bool operator==(const HeroProgress&) const = default;
};
