#include "game/economy/shop/ShopReplies.h"

#include "game/backend/Replies.h"
#include "game/economy/rewards/ChestControllerAlternate.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/shop/ShopScreenController.h"
#include "game/economy/shop/StarterPackPopup.h"
#include "game/items/ItemManager.h"
#include "game/platform/IAPManager.h"
#include "game/services/InGameEvents.h"
#include "game/services/Loader.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "game/services/UINotification.h"

using namespace GamesparksData;

static void UpdateCrateButtons() {
    if (ShopScreenController::Instance)
        ShopScreenController::Instance->UpdateCrateButtonInterface();
}

void CreditKeyResponse(const BackendReply& reply) {
    if (IsError(reply, "")) return;
    const Json& response = ResponseOf(reply);
    PlayerData.CommonCrateRewardTimerStarted = GetRequired(response, "CommonTimer").Int64();
    PlayerData.EpicCrateRewardTimerStarted = GetRequired(response, "EpicTimer").Int64();
    PlayerData.CrateKeys = ReadList<CrateKey>(GetRequired(response, "CrateKeys"));
    UpdateCrateButtons();
    InGameEvents::CrateTimesChanged();
    UINotification::RefreshAll();
}

static void OfferDiamonds(const BackendReply& reply) {
    if (!reply.Errors["ERROR"].Has("currency1")) return;
    if (PopupManager::Instance) PopupManager::Instance->ShowInsufficientDiamondsNotification();
    if (ShopScreenController::Instance) ShopScreenController::Instance->ScrollToDiamonds();
}

static void OnCratePurchaseFailed(const BackendReply& reply) {
    if (ChestControllerAlternate::Instance) ChestControllerAlternate::Instance->OnPurchaseFailed();
    OfferDiamonds(reply);
}

static void ShowChest(const std::vector<ChestItem>& cards) {
    if (ChestControllerAlternate::Instance) ChestControllerAlternate::Instance->ShowScreen(cards);
    UINotification::RefreshAll();
}

// Adds a bought item to the profile and the item screens, and appends its card.
static void AddBoughtItem(const Json& json, std::vector<ChestItem>& cards) {
    PlayerData.Inventory.push_back(Read<InventoryItem>(json));
    if (auto item = ItemManager::AddFromRecord(PlayerData.Inventory.back(), true))
        cards.push_back(ChestCardOf(*item));
}

void BuyCrateResponse(const BackendReply& reply) {
    if (reply.HasErrors) return OnCratePurchaseFailed(reply);
    const Json& response = ResponseOf(reply);
    UserData::CopyCurrencies(GetRequired(response, "CURRENCIES"));
    PlayerData.CommonCrateRewardTimerStarted =
        GetRequired(response, "CommonCrateRewardTimerStarted").Int64();
    PlayerData.EpicCrateRewardTimerStarted =
        GetRequired(response, "EpicCrateRewardTimerStarted").Int64();
    ServerTime = GetRequired(response, "ServerTime").Int64();
    PlayerData.CrateKeys = ReadList<CrateKey>(GetRequired(response, "KEYS"));
    std::vector<ChestItem> cards;
    AddBoughtItem(GetRequired(response, "ITEM"), cards);
    ShowChest(cards);
    UpdateCrateButtons();
    InGameEvents::CrateTimesChanged();
    InGameEvents::ChestOpened(response["CrateType"].Int() ? CrateType::Epic : CrateType::Common);
}

void BuyCratePackResponse(const BackendReply& reply) {
    if (IsError(reply, "Buy Crate Pack Response: ")) return OnCratePurchaseFailed(reply);
    UserData::CopyCurrencies(GetRequired(ResponseOf(reply), "CURRENCIES"));
    std::vector<ChestItem> cards;
    for (const Json& item : GetRequired(ResponseOf(reply), "ITEMS").Items())
        AddBoughtItem(item, cards);
    ShowChest(cards);
    for (size_t crate = 0; crate < cards.size(); ++crate)
        InGameEvents::ChestOpened(CrateType::Epic);
}

static void ShowAmount(SpriteName ShopScreenController::*icon, const char* name, int amount) {
    if (!CoinAndDiamondScreen::Instance || !ShopScreenController::Instance) return;
    CoinAndDiamondScreen::Instance->Open(ShopScreenController::Instance.Get()->*icon,
                                         LocalizationController::GetSingleText(name),
                                         Text("x", amount), {}, false);
}

void BuyCoinPackResponse(const BackendReply& reply) {
    if (reply.HasErrors) return OfferDiamonds(reply);
    UserData::CopyCurrencies(GetRequired(ResponseOf(reply), "CURRENCIES"));
    ShowAmount(&ShopScreenController::CoinPackIcon, "Shop_Gold",
               ResponseOf(reply)["QUANTITY"].Int());
}

void BuyDiamondPackResponse(const BackendReply& reply) {
    if (Loader::Instance) Loader::Instance->DisableLoader();
    if (IsError(reply, "Buy Diamond Pack Reponse: ")) return;
    InGameEvents::ShopPurchaseMade();
    int diamonds = ResponseOf(reply).Int();
    ShowAmount(&ShopScreenController::DiamondIcons, "Shop_Gems", diamonds - PlayerData.Diamonds);
    PlayerData.Diamonds = diamonds;
}

static void ShowLatePurchase(const BackendReply& reply) {
    if (reply.ScriptData.Has("PLAYERDATA")) return StarterPackPopup::PurchaseResponse(reply);
    BuyDiamondPackResponse(reply);
}
static const bool isListening = (IAPManager::OnLatePurchase.Add(ShowLatePurchase), true);
