#include "game/equipment/ItemTiles.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/ItemPanelController.h"
#include "game/equipment/ScrollItemPanelController.h"
#include "game/items/ItemManager.h"
#include "game/services/InGameEvents.h"
#include "game/services/LocalizationController.h"
#include "game/services/UINotification.h"

DESCRIBE(UI_Item, Component, remove, itemIcon, itemBackground, levelText, emptySlot, filledSlot,
         OnClick)
DESCRIBE(UI_ScrollItem, Component, itemIcon, itemBackground, countText, OnClick)
DESCRIBE(EquipedItemStatText, Component, _itemEquipmentType, _statText)

void UI_Item::Configure(const std::shared_ptr<EquipableItem>& shownItem) {
    item = shownItem;
    itemIcon->sprite = item->GetIcon();
    itemBackground->sprite = item->GetBackground();
    levelText->SetText(Text(item->itemLevel));
    if (emptySlot) emptySlot->SetActive(false);
    if (filledSlot) filledSlot->SetActive(true);
}

void UI_Item::Unequip() {
    item = nullptr;
    if (emptySlot) emptySlot->SetActive(true);
    if (filledSlot) filledSlot->SetActive(false);
    for (UINotification* badge : object->GetAllInChildren<UINotification>(true))
        badge->Deactivate();
}

void UI_Item::OnClick() {
    EquipmentScreen* screen = EquipmentScreen::Instance.Get();
    if (item && screen && screen->itemPanelController)
        screen->itemPanelController->Open(item, !remove);
}

void UI_ScrollItem::Configure(const std::shared_ptr<ScrollItem>& scroll) {
    item = scroll;
    itemIcon->sprite = item->GetIcon();
    itemBackground->sprite = item->GetBackground();
    countText->SetText(Text("x", item->count));
}

void UI_ScrollItem::OnClick() {
    EquipmentScreen* screen = EquipmentScreen::Instance.Get();
    if (item && screen && screen->scrollItemPanelController)
        screen->scrollItemPanelController->Open(*item);
}

void EquipedItemStatText::OnEnable() {
    SetText();
    InGameEvents::OnItemEquipped.Add(this, &EquipedItemStatText::ItemEquippedOrUpgraded);
    InGameEvents::OnEquipmentUpgraded.Add(this, &EquipedItemStatText::ItemEquippedOrUpgraded);
    InGameEvents::OnEquipmentFused.Add(this, &EquipedItemStatText::ItemEquippedOrUpgraded);
    InGameEvents::OnTalentUpgraded.Add(this, &EquipedItemStatText::ItemEquippedOrUpgraded);
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this, &EquipedItemStatText::SetText);
}
void EquipedItemStatText::OnDisable() {
    InGameEvents::OnItemEquipped.Remove(this, &EquipedItemStatText::ItemEquippedOrUpgraded);
    InGameEvents::OnEquipmentUpgraded.Remove(this, &EquipedItemStatText::ItemEquippedOrUpgraded);
    InGameEvents::OnEquipmentFused.Remove(this, &EquipedItemStatText::ItemEquippedOrUpgraded);
    InGameEvents::OnTalentUpgraded.Remove(this, &EquipedItemStatText::ItemEquippedOrUpgraded);
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(this, &EquipedItemStatText::SetText);
}

static const char* MainValueKey(const std::string& selClass) {
    if (selClass == "DamageStat") return "Damage";
    return selClass == "HealthStat" ? "Max_HP" : nullptr;
}

void EquipedItemStatText::SetText() {
    if (!ItemManager::Instance) return;
    auto item = ItemManager::Instance->FindEquipped(_itemEquipmentType);
    if (!item) return;
    item->InitStatInfos();
    std::string word, value = "0";
    if (const ItemStatStruct* stat = item->BaseStat()) {
        if (const char* key = MainValueKey(stat->selClass))
            word = LocalizationController::GetSingleText(key);
        word += "\n";
        value = stat->number;
    }
    _statText->SetText(Text(word, "+<color=#A7FF66>", value, "</color>"));
}
