// Runes that get a fallen hero up again. They are sold in the menu and in a stage.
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
