#include "game/economy/shop/ShopScreenController.h"

#include "engine/Describe.h"
#include "game/menu/ManualScroll.h"
#include "game/menu/NavigationControl.h"
#include "game/services/PopupManager.h"

DESCRIBE(ShopScreenController, Component, CoinPackIcon, DiamondIcons, ShopManualScroll,
         DiamondPointRectTransform)

void ShopScreenController::OnCreate() {
    if (!Instance) Instance = this;
}

void ShopScreenController::ScrollToDiamonds() {
    ShopManualScroll->ScrollTo(*DiamondPointRectTransform);
}

void ShopScreenController::OpenDiamondOffers() {
    PopupManager::Instance->HideAllPopups();
    if (NavigationControl::Instance) NavigationControl::Instance->OnNavigationButtonClicked(0);
    if (Instance) Instance->ScrollToDiamonds();
}
