// The player's state on entering a room of the first-run tutorial, so that they can resume there
// after closing the game. The chosen hero and name have preferences of their own.
#pragma once

#include <string>

#include "game/stage/HeroProgress.h"

struct TutorialProgress : HeroProgress {
    std::string Room;  // empty at the beginning
    int PartnersHealth = -1;
    int Hits = 0;

    // Returns empty progress if nothing is stored or the data is damaged.
    static TutorialProgress Stored();
    void Store() const;
    static void Forget();
};
