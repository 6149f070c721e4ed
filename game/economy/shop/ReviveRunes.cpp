#include "game/economy/shop/ReviveRunes.h"

#include "engine/Describe.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/economy/shop/PriceTag.h"

DESCRIBE(ReviveRuneCard, Component, amount, amountText, price)

int PriceOfReviveRunes(int amount) {
    static const std::map<int, int> prices{{1, 30}, {3, 80}, {5, 100}};
    return prices.at(amount);
}

void BuyReviveRunes(int amount, GamesparksManager::ResponseHandler handler) {
    GamesparksCommonRequests::BuyForDiamonds(PriceOfReviveRunes(amount), CurrencyType::ReviveRune,
                                             amount, "BOUGHT REVIVE RUNES", std::move(handler));
}

void ReviveRuneCard::OnFirstFrame() {
    amountText->SetText(Text("x", amount));
    price->Set(CurrencyType::Diamond, PriceOfReviveRunes(amount));
}
