#include "game/economy/shop/ReviveRunes.h"

#include "engine/Describe.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/shop/PriceTag.h"

DESCRIBE(ReviveRuneCard, Component, amount, amountText, price)

int PriceOfReviveRunes(int amount) {
    auto& prices = GamesparksData::GameSettingsGS.ReviveRunePrices;
    auto price = prices.find(amount);
    return price == prices.end() ? 0 : price->second;  // 0 until the price table has arrived
}

void BuyReviveRunes(int amount, GamesparksManager::ResponseHandler handler) {
    GamesparksCommonRequests::BuyForDiamonds(PriceOfReviveRunes(amount), CurrencyType::ReviveRune,
                                             amount, "BOUGHT REVIVE RUNES", std::move(handler));
}

void ReviveRuneCard::OnFirstFrame() {
    amountText->SetText(Text("x", amount));
    price->Set(CurrencyType::Diamond, PriceOfReviveRunes(amount));
}
