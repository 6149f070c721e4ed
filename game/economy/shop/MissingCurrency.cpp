#include "game/economy/shop/MissingCurrency.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/shop/ShopScreenController.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"

DESCRIBE(MissingCurrencyPopup, Component, _headerText, _contentText, _missingText, _buyButtonText,
         OnBuyButtonClick, OnCloseButtonClick)
DESCRIBE(MissingGoldPopup, MissingCurrencyPopup)
DESCRIBE(MissingTicketsPopup, MissingCurrencyPopup)

using GamesparksData::GameSettingsGS;
using GamesparksData::PlayerData;
using GamesparksData::UserData;

static void OfferMissingAmount(CurrencyType currency, int missing) {
    auto text = LocalizationController::GetSingleText;
    PopupManager& popups = *PopupManager::Instance;
    switch (currency) {
        case CurrencyType::Coins:
            MissingGoldPopup::Instance->ShowPopup(text("Buy_Missing_Gold_Popup"), missing,
                                                  text("Buy_Missing_Gold_Description"));
            return popups.ShowPopupOnly("BuyMissingGoldPopup");
        case CurrencyType::Ticket:
            MissingTicketsPopup::Instance->ShowPopup(text("Buy_Missing_Tickets"), missing,
                                                     text("Buy_Missing_Tickets_Description"));
            return popups.ShowPopupOnly("BuyMissingTickets");
        case CurrencyType::Energy:
            return popups.ShowPopupOnly("EnergyPopup");
        case CurrencyType::Diamond:
        case CurrencyType::ReviveRune:
            ShopScreenController::OpenDiamondOffers();
            return popups.ShowInsufficientDiamondsNotification();
    }
}

bool EnsureCanPay(CurrencyType currency, int price) {
    int missing = price - UserData::GetCurrencyAmount(currency);
    if (missing > 0) OfferMissingAmount(currency, missing);
    return missing <= 0;
}

bool EnsureCanBuy(CurrencyType currency, int price) {
    if (!EnsureCanPay(currency, price)) return false;
    if (GamesparksManager::CanSend()) return true;
    PopupManager::Instance->ShowConnectionLostNotification();
    return false;
}

void MissingCurrencyPopup::ShowPopup(const std::string& headerText, int missingCurrencyAmount,
                                     const std::string& contentText) {
    _headerText->SetText(headerText);
    _contentText->object->SetActive(!contentText.empty());
    _contentText->SetText(contentText);
    missing = missingCurrencyAmount;
    _missingText->SetText(Text("x", missing));
    if (IsSignedIn())
        _amountOfDiamonds = std::max(RoundToInt(GemsFor(missing)), missing > 0 ? 1 : 0);
    _buyButtonText->SetText(Text("x", _amountOfDiamonds));
}

void MissingCurrencyPopup::OnBuyButtonClick() {
    if (!IsSignedIn()) return;
    if (!HasGems(_amountOfDiamonds)) return ShopScreenController::OpenDiamondOffers();
    OnCloseButtonClick();
    if (!GamesparksManager::CanSend())
        return PopupManager::Instance->ShowConnectionLostNotification();
    GamesparksCommonRequests::BuyForDiamonds(_amountOfDiamonds, Currency(), missing, Reason(),
                                             UserData::CreditDebitCurrencyResponse);
}

// Returns to the screen that sells what the player couldn't afford.
void MissingCurrencyPopup::OnCloseButtonClick() {
    PopupManager::Instance->HidePopup(object->name);
}

void MissingGoldPopup::OnCreate() {
    if (!Instance) Instance = this;
}
float MissingGoldPopup::GemsFor(int amount) const {
    return float(amount) / float(std::max(GameSettingsGS.OneDiamondValueInCoins, 1));
}
bool MissingGoldPopup::HasGems(int price) const {
    return PlayerData.Diamonds > price;  // the player must keep at least one gem
}

void MissingTicketsPopup::OnCreate() {
    if (!Instance) Instance = this;
}
float MissingTicketsPopup::GemsFor(int amount) const {
    return float(amount) * float(GameSettingsGS.TicketPriceInDiamonds);
}
bool MissingTicketsPopup::HasGems(int price) const {
    return PlayerData.Diamonds >= price;
}
