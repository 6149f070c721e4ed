#include "game/economy/MissingGoldPopup.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/economy/ShopScreenController.h"
#include "game/menu/NavigationControl.h"
#include "game/services/PopupManager.h"

DESCRIBE(MissingGoldPopup, Component, _headerText, _contentText, _missingText, _buyButtonText,
         OnBuyButtonClick, OnCloseButtonClick)

using Codes = GamesparksShortCodes;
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
    if (GamesparksAuthenticationManager::GamesparksInitialized) {
        int coins = std::max(GamesparksData::GameSettingsGS.OneDiamondValueInCoins, 1);
        _amountOfDiamonds = RoundToInt(float(_missingGoldAmount) / float(coins));
        if (_missingGoldAmount > 0) _amountOfDiamonds = std::max(_amountOfDiamonds, 1);
    }
    _buyButtonText->SetText(Text("x", _amountOfDiamonds));
}

void MissingGoldPopup::OnBuyButtonClick() {
    if (!GamesparksAuthenticationManager::GamesparksInitialized) return;
    PopupManager::Instance->HideAllPopups();
    if (_amountOfDiamonds >= PlayerData.Diamonds) {
        if (NavigationControl::Instance) NavigationControl::Instance->OnNavigationButtonClicked(0);
        if (ShopScreenController::Instance) ShopScreenController::Instance->ScrollToDiamonds();
        return;
    }
    Json conversion{{Codes::P_CURRENCY_TO_CONVERT, "Diamond"},
                    {Codes::P_CURRENCY_TO_GIVE, "Coins"},
                    {Codes::P_CONVERT_CURRENCY_AMMOUNT, _amountOfDiamonds},
                    {Codes::P_RESULT_CURRENCY_AMMOUNT, _missingGoldAmount},
                    {Codes::P_CONVERSION_REASON, "BOUGHT GOLD"}};
    GamesparksManager::Instance.LogEventRequest(
        Codes::S_CURRENCY_CONVERSION, Codes::E_CONVERSION_DATA, std::move(conversion),
        GamesparksData::UserData::CreditDebitCurrencyResponse);
}

void MissingGoldPopup::OnCloseButtonClick() {
    PopupManager::Instance->HideAllPopups();
}
