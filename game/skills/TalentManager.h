// The player's talents: each of their levels makes him stronger for ever, and costs more coins than
// the one before, whichever talent it goes to.
#pragma once

#include <memory>
#include <optional>

#include "game/Enumerations.h"

class Talent;

class TalentManager {
public:
    static TalentManager& Instance() {
        static TalentManager manager;
        return manager;
    }

    static int OwnedLevels();               // of all talents together
    static bool HasFreeLevel();             // the account's level allows one more
    static std::optional<int> NextPrice();  // in coins; none when there is nothing left to buy

    // Buys a level of it. False when nothing was sent.
    bool AddTalent(Talents talent);
    static bool IsBuying();   // the last purchase has no answer yet
    int LastAddedTalent = 0;  // by its number in the backend's table

    static std::unique_ptr<Talent> ConvertEnumToTalent(Talents talent);
    void ActivateTalents(bool activate) const;  // on the hero, when a run begins
    // Comes later, once the run's own first choice is done; none when it is not owned.
    std::unique_ptr<Talent> GetGloryTalent() const;
};
