#include "game/economy/shop/ShopScreenController.h"

#include "game/menu/NavigationControl.h"
#include "game/services/PopupManager.h"

void ShopScreenController::OpenDiamondOffers() {
    PopupManager::Instance->HideAllPopups();
    if (NavigationControl::Instance) NavigationControl::Instance->OnNavigationButtonClicked(0);
    if (Instance) Instance->ScrollToDiamonds();
}
