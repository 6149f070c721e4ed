// The player's talents: each of their levels makes him stronger for ever, and costs more coins than
// the one before, whichever talent it goes to.
#pragma once

#include <optional>

#include "game/Enumerations.h"

class TalentManager {
public:
    static TalentManager& Instance() {
        static TalentManager manager;
        return manager;
    }

    static int OwnedLevels();               // of all talents together
    static std::optional<int> NextPrice();  // in coins; none when there is nothing left to buy

    void AddTalent(Talents talent);  // buys a level of it
    int LastAddedTalent = 0;         // by its number in the backend's table

    void ActivateTalents(bool) {}  // on the hero, when a run begins
};
