// How somebody came into a room of the first-run tutorial. Whoever closes the game there goes on in
// that room. Hero and name are remembered by their own preferences.
#pragma once

#include <string>

#include "game/stage/HeroProgress.h"

struct TutorialProgress : HeroProgress {
    std::string Room;  // none for whoever begins
    int PartnersHealth = -1;
    int Hits = 0;

    // Begins when what is stored is damaged.
    static TutorialProgress Stored();
    void Store() const;
    static void Forget();
};
