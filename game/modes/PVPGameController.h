// A duel: two heroes, one yard, no enemies. Each hero aims at the other automatically, and each
// client decides whether its own hero has been hit.
#pragma once

#include "game/modes/RivalControl.h"

class CharacterBehavior;

class PVPGameController : public RivalControl {
public:
    std::vector<Ref<CharacterBehavior>> PlayerEnemies;  // the hero's opponents; some may have left

    void InitializeLevelParameters() override;
    void PlayerFindClosestTarget() override;
    // The prize is what both players have paid; if it were doubled, friends could make a profit.
    bool OffersDoubleCoins() const override { return false; }

protected:
    void OnFirstFrame() override;

private:
    Routine Begin();
    Routine RemoveCover();
};
