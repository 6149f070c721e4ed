// The shop during a stage, for a downed player who can't afford a revive: sells revive runes and
// diamonds. Every exit leads back to the revive offer, with a fresh countdown.
#pragma once

#include "engine/Component.h"
#include "game/backend/GamesparksManager.h"

class Label;

class ShopScreenInGame : public Component {
protected:
    void OnCreate() override;

private:
    void OnCloseButtonClick();
    void OnDiamondPackClick(int index);
    void OnReviveRuneClick(int amount);

    void ShowAmounts();
    GamesparksManager::ResponseHandler CloseAfter(GamesparksManager::ResponseHandler handler);
    Routine CountUpAndClose();
    bool IsCounting() const;

    Ref<Label> diamondText, runeText;  // what the player owns
    RoutineHandle counting;
};
