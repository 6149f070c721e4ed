// A duel: two heroes, one yard, no enemies. Each aims at the other by himself, and whoever is hit
// decides on his own client that he is.
#pragma once

#include "game/modes/RivalControl.h"

class CharacterBehavior;

class PVPGameController : public RivalControl {
public:
    std::vector<Ref<CharacterBehavior>> PlayerEnemies;  // whom the hero fights; some may have left

    void InitializeLevelParameters() override;
    void PlayerFindClosestTarget() override;
    // The prize is what both have paid: friends would make money.
    bool OffersDoubleCoins() const override { return false; }

protected:
    void OnFirstFrame() override;

private:
    Routine Begin();
    Routine OpenYard();
};
