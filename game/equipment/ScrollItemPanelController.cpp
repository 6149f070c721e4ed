#include "game/equipment/ScrollItemPanelController.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/items/ItemManager.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"

DESCRIBE(ScrollItemPanelController, Component, itemName, description, countText, icon, Cancel)

void ScrollItemPanelController::Open(const ScrollItem& item) {
    std::string key = item._name;
    std::ranges::replace(key, ' ', '_');
    itemName->SetText(LocalizationController::GetSingleText("Equipment_" + key));
    description->SetText(
        LocalizationController::GetSingleText("Item_" + item.LocalizationID + "_Description"));
    icon->sprite = item.GetIcon();
    countText->SetText(Text("x", item.count));
    PopupManager::Instance->ShowPopup(object->name);
}

void ScrollItemPanelController::Cancel() {
    PopupManager::Instance->HideAllPopups();
}
