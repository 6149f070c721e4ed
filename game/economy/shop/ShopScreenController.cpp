#include "game/economy/shop/ShopScreenController.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/economy/rewards/ChestControllerAlternate.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/economy/shop/CoinPacks.h"
#include "game/economy/shop/CrateCard.h"
#include "game/economy/shop/MissingCurrency.h"
#include "game/economy/shop/PriceTag.h"
#include "game/economy/shop/ReviveRunes.h"
#include "game/economy/shop/ShopReplies.h"
#include "game/economy/shop/StarterPackPopup.h"
#include "game/equipment/NotificationManager.h"
#include "game/menu/ManualScroll.h"
#include "game/menu/NavigationControl.h"
#include "game/platform/AdLimits.h"
#include "game/platform/RewardedAds.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"

DESCRIBE(ShopScreenController, Component, CoinPackIcon, DiamondIcons, ShopManualScroll,
         DiamondPointRectTransform, commonCrate, epicCrate, epicCratePack, _starterPack,
         OnCommonCrateBuyClick, OnEpicCrateBuyClick, OnEpicCratePackBuyClick, OnCoinPackClick,
         OnCoinPackAdClick, OnReviveRuneClick)
DESCRIBE_MORE(ShopScreenController, StopWaiting)

using GamesparksData::GameSettingsGS;
using GamesparksData::PlayerData;
using GamesparksData::UserData;
using Purchases = GamesparksCommonRequests;

void ShopScreenController::OnCreate() {
    if (!Instance) Instance = this;
}
void ShopScreenController::OnEnable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(
        this, &ShopScreenController::UpdateCrateButtonInterface);
}
void ShopScreenController::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(
        this, &ShopScreenController::UpdateCrateButtonInterface);
}

void ShopScreenController::OnFirstFrame() {
    UpdateCrateButtonInterface();
    epicCratePack->Set(CurrencyType::Diamond, GameSettingsGS.EpicCratePackPrice);
    InitializeStarterPackPopup();
}

// ---- Crates ----

static constexpr const char* Crates = "Crate";  // kind of purchase; only one at a time
static constexpr float MaxReplyWait = 5;        // seconds to wait for the reply

static std::vector<int> PricesOf(CrateType type) {
    const auto& prices = GameSettingsGS;
    if (type == CrateType::Common) return {prices.CommonCratePrice, prices.CommonCratePrice_2};
    return {prices.EpicCratePrice, prices.EpicCratePrice_2, prices.EpicCratePrice_3};
}

static int KeysOf(CrateType type) {
    return type == CrateType::Common ? NotificationManager::Check_HasCommonChestsToOpen()
                                     : NotificationManager::Check_HasEpicChestsToOpen();
}

static bool IsFreeCrateWaiting() {
    return IsSignedIn() && PlayerData.CommonCrateRewardTimerStarted == -1;
}

void ShopScreenController::UpdateCrateButtonInterface() {
    if (!IsSignedIn()) return;
    for (auto [card, type] :
         {std::pair{commonCrate, CrateType::Common}, {epicCrate, CrateType::Epic}}) {
        if (type == CrateType::Common && IsFreeCrateWaiting())
            card->ShowVideo();
        else if (int keys = KeysOf(type))
            card->ShowKeys(keys);
        else
            card->ShowPrice(PricesOf(type).front());
    }
}

void ShopScreenController::OnCommonCrateBuyClick() {
    if (!IsFreeCrateWaiting()) return OpenCrate(CrateType::Common, 0);
    if (Purchases::IsBuying(Crates)) return;
    ChestControllerAlternate::Instance->SetChestType(ChestType::COMMON);
    RewardedAds::Show(AdPlacementIds::CHEST_REWARD);
}
void ShopScreenController::OnEpicCrateBuyClick() {
    OpenCrate(CrateType::Epic, 0);
}

void ShopScreenController::OpenCrate(CrateType type, size_t openedInRow) {
    bool hasKey = KeysOf(type) > 0;
    if (!EnsureCanBuyForGems(hasKey ? 0 : PricesOf(type)[openedInRow]))
        return ChestControllerAlternate::Instance->OnPurchaseFailed();

    std::string good = type == CrateType::Common ? "VG_COMMON_CRATE" : "VG_EPIC_CRATE";
    if (hasKey)
        good += "_KEY";
    else if (openedInRow > 0)
        good += Text("_", openedInRow + 1);
    bool isSent = BuyCrates(
        {{"VG_SHORT_CODE", good},
         {"VG_CURRENCY_TYPE", 1},
         {"PURCHASE_TYPE", "Crate"},
         {"CRATE_TYPE", int(type)}},
        [=, this] { OfferNextCrate(type, hasKey ? 0 : openedInRow + 1); }, BuyCrateResponse);
    if (!isSent || !hasKey) return;
    --std::ranges::find(PlayerData.CrateKeys, type, &GamesparksData::CrateKey::CrateType)->Amount;
    if (KeysOf(type) > 0) UpdateCrateButtonInterface();  // after the last key, the reply updates it
}

void ShopScreenController::OfferNextCrate(CrateType type, size_t openedInRow) {
    auto& screen = *ChestControllerAlternate::Instance;
    screen.SetChestType(type == CrateType::Common ? ChestType::COMMON : ChestType::EPIC);
    std::vector<int> prices = PricesOf(type);
    openedInRow = std::min(openedInRow, prices.size() - 1);
    if (int keys = KeysOf(type))
        screen.SetKeyCost(keys);
    else if (openedInRow > 0)
        screen.SetCost(Text("X", prices[openedInRow]), Text("X", prices[openedInRow - 1]), true);
    else
        screen.SetCost(Text("X", prices[0]), {}, false);
    screen.OnOpenButtonClick = [=, this] { OpenCrate(type, openedInRow); };
}

void ShopScreenController::OnEpicCratePackBuyClick() {
    int price = GameSettingsGS.EpicCratePackPrice;
    if (!EnsureCanBuyForGems(price)) return ChestControllerAlternate::Instance->OnPurchaseFailed();
    BuyCrates(
        {{"VG_SHORT_CODE", "VG_EPIC_CRATE_PACK"},
         {"VG_CURRENCY_TYPE", 1},
         {"PURCHASE_TYPE", "CratePack"},
         {"CRATE_TYPE", int(CrateType::Epic)},
         {"AMOUNT", 10}},
        [=, this] {
            auto& screen = *ChestControllerAlternate::Instance;
            screen.SetChestType(ChestType::EPIC, true);
            screen.SetCost(Text("X", price), {}, false);
            screen.OnOpenButtonClick = [this] { OnEpicCratePackBuyClick(); };
        },
        BuyCratePackResponse);
}

// Sets the price of the next crate before handling the reply, because that opens the chest screen.
bool ShopScreenController::BuyCrates(Json good, std::function<void()> offerNext,
                                     GamesparksManager::ResponseHandler onReply) {
    auto handler =
        Purchases::BeginPurchase(Crates, [=, self = Ref(this)](const BackendReply& reply) {
            if (self && reply.HasErrors) self->UpdateCrateButtonInterface();
            if (self && !reply.HasErrors) offerNext();
            onReply(reply);
        });
    if (!handler) return false;
    GamesparksManager::Instance.LogEventRequest("BUY_VIRTUAL_GOOD", GamesparksShortCodes::E_DATA,
                                                std::move(good), std::move(handler));
    StopRoutine(replyTimeout);
    replyTimeout = CallLater("StopWaiting", MaxReplyWait);
    return true;
}

void ShopScreenController::StopWaiting() {
    if (!Purchases::IsBuying(Crates)) return;
    Purchases::ForgetPurchase(Crates);
    UpdateCrateButtonInterface();
    PopupManager::Instance->ShowConnectionLostNotification();
}

// ---- Coins and runes ----

void ShopScreenController::OnCoinPackClick(int index) {
    if (!IsSignedIn()) return;
    auto& packs = GameSettingsGS.CoinPacks;
    auto pack = std::ranges::find(packs, index, &GamesparksData::CoinPackData::CoinPack);
    if (pack == packs.end()) return LogError("OnCoinPackClick: Index not correct : ", index);
    if (!EnsureCanBuyForGems(pack->Price)) return;
    BuyCoinPackPopup::Instance->ShowPopup(LocalizationController::GetSingleText(pack->Description),
                                          pack->Price, pack->Value,
                                          [index] { BuyCoinPack(index); });
    PopupManager::Instance->ShowPopup("BuyCoinPackPopup");
}

void ShopScreenController::BuyCoinPack(int index) {
    auto handler = Purchases::BeginPurchase("Coins", BuyCoinPackResponse);
    if (!handler) return;
    GamesparksManager::Instance.LogEventRequest("BUY_VIRTUAL_GOOD", GamesparksShortCodes::E_DATA,
                                                {{"VG_SHORT_CODE", Text("VG_COIN_PACK_", index)},
                                                 {"VG_CURRENCY_TYPE", 1},
                                                 {"PURCHASE_TYPE", "Coins"}},
                                                std::move(handler));
}

void ShopScreenController::OnCoinPackAdClick() {
    RewardedAds::Show(AdPlacementIds::FREECOINS_REWARD, CoinShopAdLimit);
}

void ShopScreenController::OnReviveRuneClick(int amount) {
    if (!EnsureCanBuyForGems(PriceOfReviveRunes(amount))) return;
    BuyReviveRunes(amount, [amount](const BackendReply& reply) {
        UserData::CreditDebitCurrencyResponse(reply);
        if (reply.HasErrors) return PopupManager::Instance->ShowInsufficientDiamondsNotification();
        if (CoinAndDiamondScreen::Instance)
            CoinAndDiamondScreen::Instance->Open(
                GenericRewardManager::IconOf(GenericRewardType::ReviveRune),
                LocalizationController::GetSingleText("ReviveRune"), Text("x", amount), {}, true);
    });
}

// ---- Gems ----

void ShopScreenController::InitializeStarterPackPopup() {
    _starterPack->SetActive(StarterPackPopup::IsInShop());
}

void ShopScreenController::ScrollToDiamonds() {
    ShopManualScroll->ScrollTo(*DiamondPointRectTransform);
}

void ShopScreenController::OpenDiamondOffers() {
    PopupManager::Instance->HideAllPopups();
    if (NavigationControl::Instance) NavigationControl::Instance->OnNavigationButtonClicked(0);
    bool isOpen = Instance && Instance->object->IsActive();  // new players have no shop yet
    if (isOpen) Instance->ScrollToDiamonds();
}
