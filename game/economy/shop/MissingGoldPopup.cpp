#include "game/economy/shop/MissingGoldPopup.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/shop/ShopScreenController.h"
#include "game/services/PopupManager.h"

DESCRIBE(MissingGoldPopup, Component, _headerText, _contentText, _missingText, _buyButtonText,
         OnBuyButtonClick, OnCloseButtonClick)

using GamesparksData::PlayerData;

void MissingGoldPopup::OnCreate() {
    if (!Instance) Instance = this;
}

void MissingGoldPopup::ShowPopup(const std::string& headerText, int missingCurrencyAmount,
                                 const std::string& contentText) {
    _headerText->SetText(headerText);
    _contentText->object->SetActive(!contentText.empty());
    _contentText->SetText(contentText);
    _missingGoldAmount = missingCurrencyAmount;
    _missingText->SetText(Text("x", _missingGoldAmount));
    if (IsSignedIn()) {
        int coins = std::max(GamesparksData::GameSettingsGS.OneDiamondValueInCoins, 1);
        _amountOfDiamonds = RoundToInt(float(_missingGoldAmount) / float(coins));
        if (_missingGoldAmount > 0) _amountOfDiamonds = std::max(_amountOfDiamonds, 1);
    }
    _buyButtonText->SetText(Text("x", _amountOfDiamonds));
}

void MissingGoldPopup::OnBuyButtonClick() {
    if (!IsSignedIn()) return;
    PopupManager::Instance->HideAllPopups();
    if (_amountOfDiamonds >= PlayerData.Diamonds) return ShopScreenController::OpenDiamondOffers();
    if (!GamesparksManager::CanSend())
        return PopupManager::Instance->ShowConnectionLostNotification();
    GamesparksCommonRequests::BuyForDiamonds(_amountOfDiamonds, CurrencyType::Coins,
                                             _missingGoldAmount, "BOUGHT GOLD",
                                             GamesparksData::UserData::CreditDebitCurrencyResponse);
}

void MissingGoldPopup::OnCloseButtonClick() {
    PopupManager::Instance->HideAllPopups();
}
