#include "game/equipment/ItemTiles.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/UINotification.h"

DESCRIBE(UI_Item, Component, remove, itemIcon, itemBackground, levelText, emptySlot, OnClick)
DESCRIBE(UI_ScrollItem, Component, itemIcon, itemBackground, countText)

void UI_Item::Configure(const std::shared_ptr<EquipableItem>& shownItem) {
    item = shownItem;
    itemIcon->sprite = item->GetIcon();
    itemBackground->sprite = item->GetBackground();
    levelText->SetText(Text(item->itemLevel));
    if (emptySlot) emptySlot->SetActive(false);
}

void UI_Item::Unequip() {
    item = nullptr;
    if (emptySlot) emptySlot->SetActive(true);
    for (UINotification* badge : object->GetAllInChildren<UINotification>(true))
        badge->Deactivate();
}

void UI_Item::OnClick() {
    EquipmentScreen* screen = EquipmentScreen::Instance.Get();
    if (!item || !screen) return;
    if (remove)
        screen->TakeOff(*item);
    else
        screen->PutOn(*item);
}

void UI_ScrollItem::Configure(const ScrollItem& scroll) {
    itemIcon->sprite = scroll.GetIcon();
    itemBackground->sprite = scroll.GetBackground();
    countText->SetText(Text("x", scroll.count));
}
