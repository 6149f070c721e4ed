#include "game/economy/shop/DailyShopControl.h"

#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/economy/rewards/ChestControllerAlternate.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/economy/shop/MissingCurrency.h"
#include "game/economy/shop/PriceTag.h"
#include "game/items/ItemManager.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/InGameEvents.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"

DESCRIBE(DailyShopOffer, Component, _offerIndex, _backgroundImage, _amountText, _remainingText,
         price, button, OnDailyShopOfferClick)
DESCRIBE(DailyShopControl, Component, deals, _offers)

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;
using GamesparksData::UserData;

// ---- Granting what was bought. The player may have left the menu by then. ----

static void ShowCard(const SpriteName& icon, const char* name, int count,
                     const SpriteName& background = {}) {
    if (CoinAndDiamondScreen::Instance)
        CoinAndDiamondScreen::Instance->Open(icon, LocalizationController::GetSingleText(name),
                                             Text("x", count), background, true);
}

static void GiveCoins(int amount) {
    GamesparksCommonRequests::CreditCurrency(CurrencyType::Coins, amount, "DAILY SHOP",
                                             UserData::CreditDebitCurrencyResponse);
    ShowCard(GenericRewardManager::IconOf(GenericRewardType::Coin), "Shop_Gold", amount);
}

static void ReceiveBlueprints(const BackendReply& reply) {
    if (IsError(reply, "Daily Shop Blueprints Error: ")) return;
    auto record = Read<GamesparksData::ScrollItemGS>(ResponseOf(reply));
    auto scroll = std::dynamic_pointer_cast<ScrollItem>(ItemManager::CreateItem(record.ID));
    if (!scroll) return;
    scroll->count = record.Count;
    ItemManager::AddScrollToGamesparks(*scroll);
    ShowCard(scroll->GetIcon(), "Equipment_Blueprints", record.Count, scroll->GetBackground());
}

static void ReceiveItem(const BackendReply& reply, CrateType crate) {
    if (IsError(reply, "Daily Shop Crate Error: ", LogLevel::Info)) return;
    auto item = ItemManager::ItemFromRecord(Read<GamesparksData::InventoryItem>(ResponseOf(reply)));
    if (!item || !ItemManager::Instance) return;
    InGameEvents::ChestOpened(crate);
    if (auto* chest = ChestControllerAlternate::Instance.Get()) {
        chest->SetChestType(crate == CrateType::Common ? ChestType::COMMON : ChestType::EPIC);
        chest->ShowScreen({ChestCardOf(*item)});
    }
    ItemManager::Instance->AddItem(*item);
}

static void Give(const GamesparksData::DailyShopOffer& offer) {
    GamesparksManager& backend = GamesparksManager::Instance;
    switch (offer.RewardType) {
        case GenericRewardType::Coin:
            return GiveCoins(offer.Amount);
        case GenericRewardType::Blueprint:
            return backend.LogEventRequest(Codes::S_GENERATE_SCROLL_AMOUNT, Codes::E_AMOUNT,
                                           offer.Amount, ReceiveBlueprints);
        case GenericRewardType::EpicCrate:
            return backend.LogEventRequest(
                Codes::S_GENERATE_EPIC_CRATE_ITEM,
                [](const BackendReply& reply) { ReceiveItem(reply, CrateType::Epic); });
        case GenericRewardType::CommonCrate:
            return backend.LogEventRequest(
                Codes::S_GENERATE_COMMON_ITEM,
                [](const BackendReply& reply) { ReceiveItem(reply, CrateType::Common); });
        default:
            return;  // the backend offers no other types
    }
}

// ---- A single deal ----

int DailyShopOffer::BoughtToday(int offerIndex) {
    auto& purchases = PlayerData.DailyShopPurchase;
    auto bought =
        std::ranges::find(purchases, offerIndex, &GamesparksData::DailyShopPurchaseData::Offer);
    return bought == purchases.end() ? 0 : bought->Amount;
}

void DailyShopOffer::InitializeDailyShopOffer(const GamesparksData::DailyShopOffer& offer) {
    _offer = offer;
    _backgroundImage->sprite = GenericRewardManager::IconOf(offer.RewardType);
    _amountText->SetText(Text("x", offer.Amount));
    price->Set(offer.CurrencyType, offer.Price);
    ShowRemaining();
}

void DailyShopOffer::ShowRemaining() {
    int left = std::max(_offer.DailyAvailableAmount - BoughtToday(_offerIndex), 0);
    _remainingText->SetText(StringExtension::Replace(
        LocalizationController::GetSingleText("Remaining_Today"), "#NUMBER#", Text(left)));
    _canMakePurchase = button->isInteractable = left > 0;
    object->Get<CanvasGroup>()->opacity = left > 0 ? 1 : 0.55f;
}

// Its PurchaseButton turns the button on again after each payment, even if the deal is sold out.
void DailyShopOffer::OnLateFrame() {
    if (!_canMakePurchase) button->isInteractable = false;
}

void DailyShopOffer::OnDailyShopOfferClick() {
    if (!_canMakePurchase) return;
    if (!GamesparksManager::CanSend())
        return PopupManager::Instance->ShowConnectionLostNotification();
    auto onCounted = [self = Ref(this)](const BackendReply& reply) {
        if (!IsError(reply, "Daily Shop Purchase Made Error: "))
            PlayerData.DailyShopPurchase =
                ReadList<GamesparksData::DailyShopPurchaseData>(ResponseOf(reply));
        if (self) self->ShowRemaining();
    };
    auto onPaid = [self = Ref(this), offer = _offer, index = _offerIndex,
                   onCounted](const BackendReply& reply) {
        if (IsError(reply, "CreditDebitCurrencyResponse: ", LogLevel::Info))  // usually can't pay
            return void(self && EnsureCanPay(offer.CurrencyType, offer.Price));
        UserData::CreditDebitCurrencyResponse(reply);
        if (self) self->_canMakePurchase = false;  // until the remaining count is known
        InGameEvents::DailyShopPurchaseMade();
        GamesparksManager::Instance.LogEventRequest(Codes::S_DAILY_SHOP_PURCHASE_MADE,
                                                    Codes::E_OFFER, index, onCounted);
        Give(offer);
    };
    if (auto handler = GamesparksCommonRequests::BeginPurchase(Text("DAILY SHOP ", _offerIndex),
                                                               std::move(onPaid)))
        GamesparksCommonRequests::DebitCurrency(_offer.CurrencyType, _offer.Price,
                                                "DAILY SHOP PURCHASE", std::move(handler));
}

// ---- All deals ----

void DailyShopControl::OnCreate() {
    object->Get<CustomScreen>()->shown.Add(this, &DailyShopControl::OnShown);
}

void DailyShopControl::OnEnable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this, &DailyShopControl::Initialize);
}
void DailyShopControl::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(this, &DailyShopControl::Initialize);
}

void DailyShopControl::OnShown() {
    CanvasMotion::RiseInTurn(*deals);
}

void DailyShopControl::OnFirstFrame() {
    Initialize();
    StartRoutine(AwaitMidnight());
}

void DailyShopControl::Initialize() {
    auto product = GamesparksData::DailyShopProductsGS.find(GamesparksData::ActiveOffer);
    if (!IsSignedIn() || product == GamesparksData::DailyShopProductsGS.end()) return;
    auto& offers = product->second.Offers;
    for (size_t i = 0; i < std::min(_offers.size(), offers.size()); ++i)
        _offers[i]->InitializeDailyShopOffer(offers[i]);
}

Routine DailyShopControl::AwaitMidnight() {
    while (true) {
        CheckForReset();
        co_await Seconds(10);
    }
}

static int64_t EndOfDay(int64_t time) {
    return ExtensionMethods::UTCToTimestamp(
        ExtensionMethods::GetDateMidnight(ExtensionMethods::TimestampToUTC(time)));
}

void DailyShopControl::CheckForReset() {
    if (!IsSignedIn() ||
        EndOfDay(GamesparksData::ServerTime) <= EndOfDay(PlayerData.DailyShopTimer))
        return;
    GamesparksManager::Instance.LogEventRequest(
        Codes::S_RESET_DAILY_SHOP, [self = Ref(this)](const BackendReply& reply) {
            if (IsError(reply, "Daily Shop Reset Error: ")) return;
            PlayerData.DailyShopTimer = reply.ScriptData["RESPONSE"].Int64();
            PlayerData.DailyShopPurchase = ReadList<GamesparksData::DailyShopPurchaseData>(
                reply.ScriptData["DailyShopPurchase"]);
            GamesparksData::ActiveOffer =
                reply.ScriptData["ActiveOffer"].Int(GamesparksData::ActiveOffer);
            if (self) self->Initialize();
        });
}
