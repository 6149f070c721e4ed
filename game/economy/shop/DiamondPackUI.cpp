#include "game/economy/shop/DiamondPackUI.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/shop/ShopReplies.h"
#include "game/economy/shop/ShopScreenController.h"
#include "game/menu/ScreenScroll.h"
#include "game/services/Loader.h"
#include "game/services/PopupManager.h"

DESCRIBE(DiamondPackUI, Component, Name, _descriptionText, _priceText, _amountText)
DESCRIBE(DiamondPacks, Component, OnDiamondPackClick)

void BuyDiamondPack(int index, IAPManager::ResponseHandler handler) {
    if (index < 1 || index > 6) return LogError("Unknown case: ", index);
    if (!IAPManager::Instance) return;
    if (Loader::Instance) Loader::Instance->EnableLoader();
    std::string pack = Text("VG_DIAMOND_PACK_", index);
    IAPManager::Instance->PurchaseVirtualGood(IAPManager::ShortCodeOf(pack), std::move(handler));
}

void DiamondPacks::OnDiamondPackClick(int index) {
    BuyDiamondPack(index, BuyDiamondPackResponse);
}

static bool IsShopOpen() {
    const auto& shop = ShopScreenController::Instance;
    return shop && ScreenScroll::Instance &&
           ScreenScroll::Instance->GetCurrentlyActiveScreen() == shop->object;
}

void DiamondPacks::OnFrame() {
    constexpr float maxWait = 1;
    PopupManager* popups = PopupManager::Instance.Get();
    bool isWaitingForStore =
        IsShopOpen() && !IAPManager::IsInitialized() && !popups->CurrentlyActivePopup();
    waitingTime = isWaitingForStore ? waitingTime + FrameTime() : 0;
    if (waitingTime > maxWait) popups->ShowPopup("ShopInitPopup");
}

void DiamondPackUI::SetData(const std::string& description, const std::string& price, int amount) {
    if (_descriptionText) _descriptionText->SetText(description);
    _priceText->SetText(price);
    _amountText->SetText(Text(amount));
}

void DiamondPackUI::OnFrame() {
    if (isFilled || !IAPManager::IsInitialized()) return;
    isFilled = true;
    if (auto product = IAPManager::FindProduct(Name))
        SetData(product->Description, product->Price, product->CurrencyAmountToGet);
}
