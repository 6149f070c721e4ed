#include "game/economy/shop/ShopInitPopup.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/menu/NavigationControl.h"
#include "game/platform/IAPManager.h"
#include "game/services/PopupManager.h"

DESCRIBE(ShopInitPopup, Component, OnButtonClick, OnCloseButtonClick)

void ShopInitPopup::OnButtonClick() {
    if (IAPManager::Instance) IAPManager::Instance->Init();
    PopupManager::Instance->HideAllPopups();
}

void ShopInitPopup::OnCloseButtonClick() {
    constexpr int homePage = 2;
    if (NavigationControl::Instance)
        NavigationControl::Instance->OnNavigationButtonClicked(homePage);
    PopupManager::Instance->HideAllPopups();
}

void ShopInitPopup::OnFrame() {
    bool isOpen = object->Get<CustomScreen>()->IsOpen();
    if (isOpen && IAPManager::IsInitialized()) PopupManager::Instance->HidePopup(object->name);
}
