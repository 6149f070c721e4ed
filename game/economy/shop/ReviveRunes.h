// Runes that revive a downed hero. Sold in the menu and during a stage.
#pragma once

#include "engine/Component.h"
#include "game/backend/GamesparksManager.h"

class Label;
class PriceTag;

int PriceOfReviveRunes(int amount);  // in gems
void BuyReviveRunes(int amount, GamesparksManager::ResponseHandler handler);

class ReviveRuneCard : public Component {
protected:
    void OnFirstFrame() override;

private:
    int amount = 1;
    Ref<Label> amountText;
    Ref<PriceTag> price;
};
