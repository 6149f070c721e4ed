#include "game/economy/shop/CoinPacks.h"

#include "engine/Describe.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/shop/PriceTag.h"
#include "game/services/PopupManager.h"

DESCRIBE(ShopCoinPackUI, Component, _id, _amountText, price)
DESCRIBE(BuyCoinPackPopup, Component, _headerText, _amountText, price, OnBuyButtonClick)

void ShopCoinPackUI::OnFirstFrame() {
    for (const auto& pack : GamesparksData::GameSettingsGS.CoinPacks) {
        if (pack.CoinPack != _id) continue;
        _amountText->SetText(Text("x", pack.Value));
        price->Set(CurrencyType::Diamond, pack.Price);
    }
}

void BuyCoinPackPopup::OnCreate() {
    if (!Instance) Instance = this;
}

void BuyCoinPackPopup::ShowPopup(const std::string& headerText, int newPrice, int amount,
                                 std::function<void()> callback) {
    _headerText->SetText(headerText);
    _amountText->SetText(Text("x", amount));
    price->Set(CurrencyType::Diamond, newPrice);
    _callback = std::move(callback);
}

void BuyCoinPackPopup::OnBuyButtonClick() {
    if (auto buy = std::exchange(_callback, {})) buy();
    PopupManager::Instance->HideAllPopups();
}
