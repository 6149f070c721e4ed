#include "game/equipment/ItemManager.h"

#include "engine/Describe.h"
#include "game/equipment/EquipmentScreens.h"

DESCRIBE(ItemManager, Component)

void ItemManager::OnCreate() {
    if (!Instance) Instance = this;
}

void ItemManager::AddItemNoGamesparks(const std::shared_ptr<Item>& item, bool refreshGrid) {
    if (auto scroll = std::dynamic_pointer_cast<ScrollItem>(item)) {
        auto stack = std::ranges::find(scrollItems, item->itemEquipmentType,
                                       [](auto& known) { return known->itemEquipmentType; });
        if (stack == scrollItems.end())
            scrollItems.push_back(scroll);
        else
            (*stack)->count = scroll->count;
    } else {
        itemsInInventory.push_back(item);
    }
    if (!refreshGrid || !EquipmentScreen::Instance) return;
    EquipmentScreen::Instance->RefreshItemGridContent();
    EquipmentScreen::Instance->RefreshScrollGridContent();
}

void ItemManager::RemoveItem(const std::shared_ptr<Item>& item) {
    if (EquipmentScreen::Instance && EquipmentScreen::Instance->itemController)
        item->Remove(*EquipmentScreen::Instance->itemController);
    std::erase(itemsInInventory, item);
}
