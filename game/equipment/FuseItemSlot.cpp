#include "game/equipment/FuseItemSlot.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/equipment/FuseScreen.h"
#include "game/items/ItemManager.h"
#include "game/services/UINotification.h"

DESCRIBE(FuseItemSlot, Component, remove, itemBackground, itemIcon, itemLevelText, wornSign,
         emptySlot, OnSlotClick)

void FuseItemSlot::Configure(const std::shared_ptr<EquipableItem>& shownItem) {
    item = shownItem;
    itemIcon->sprite = item->GetIcon();
    itemBackground->sprite = item->GetBackground();
    itemLevelText->SetText(Text("LV. ", item->itemLevel));
    wornSign->SetActive(ItemManager::Instance->FindEquipped(item->LocalID) != nullptr);
    if (emptySlot) emptySlot->SetActive(false);
}

void FuseItemSlot::Clear() {
    item = nullptr;
    if (emptySlot) emptySlot->SetActive(true);
    for (UINotification* badge : object->GetAllInChildren<UINotification>(true))
        badge->Deactivate();
}

void FuseItemSlot::OnSlotClick() {
    if (!item || !FuseScreen::Instance) return;
    if (remove)
        FuseScreen::Instance->DeselectItem(item);
    else
        FuseScreen::Instance->SelectItem(item);
}
