// The shop in a stage, for a fallen hero who cannot pay for getting up: revive runes and diamonds.
// Every way out leads back to that offer, with a fresh countdown.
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
    GamesparksManager::ResponseHandler Then(GamesparksManager::ResponseHandler take);
    Routine CountAndReturn();
    bool IsCounting() const;

    Ref<Label> diamondText, runeText;  // what he has
    RoutineHandle counting;
};
