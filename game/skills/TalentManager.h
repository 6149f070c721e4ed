// The player's talents, which make the hero stronger for good. Each level costs more coins than the
// one bought before, whichever talent it is for.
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
    static bool HasUnspentPoint();          // the account's level allows one more
    static std::optional<int> NextPrice();  // in coins; none when there is nothing left to buy

    // Buys one level of the talent. Returns false if no request was sent.
    bool AddTalent(Talents talent);
    static bool IsBuying();   // the last purchase hasn't been answered yet
    int LastAddedTalent = 0;  // its ID in the backend's table

    static std::unique_ptr<Talent> ConvertEnumToTalent(Talents talent);
    void ActivateTalents(bool activate) const;  // applies them to the hero when a run begins
    // Activated later, after the run's own first choice; null if it isn't owned.
    std::unique_ptr<Talent> GetGloryTalent() const;
};
