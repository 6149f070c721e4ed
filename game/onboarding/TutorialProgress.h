// How somebody came into a room of the first-run tutorial. Whoever closes the game there goes on in
// that room. Hero and name are remembered by their own preferences.
#pragma once

#include <string>
#include <vector>

#include "game/Enumerations.h"

struct TutorialProgress {
    std::string Room;  // none for whoever begins
    int Level = 1;
    float Experience = 0;
    std::vector<::Skills> Skills;
    int Health = 0, PartnersHealth = -1;
    int Coins = 0, Hits = 0;

    // Begins when what is stored is damaged.
    static TutorialProgress Stored();
    void Store() const;
    static void Forget();
};
