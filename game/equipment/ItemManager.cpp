#include "game/equipment/ItemManager.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/StartOver.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/equipment/EquipmentScreen.h"

DESCRIBE(ItemManager, Component)
STARTS_OVER(ItemManager, playthroughPickedUpLoot)

void ItemManager::OnCreate() {
    if (!Instance) Instance = this;
}

SpriteName ItemManager::RarityBackground(ItemRarity rarity) const {
    static constexpr const char* names[] = {"ItemCommon", "ItemRare", "ItemEpic", "ItemLegendary",
                                            "ItemUnique"};
    return names[int(rarity)];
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

void ItemManager::AddItem(const std::shared_ptr<Item>& item) {
    AddItemNoGamesparks(item, true);
    GamesparksData::InventoryItem record{item->ID, item->LocalID, item->itemLevel,
                                         item->itemEquipmentType};
    GamesparksManager::Instance.LogEventRequest("DT_ADD_TO_INVENTORY", "ITEM",
                                                WriteRecord(record).Write(),
                                                GamesparksData::UserData::AddToInventoryResponse);
}

void ItemManager::AddScrollToGamesparks(const ScrollItem& scroll) {
    GamesparksData::ScrollItemGS record{scroll.ID, scroll.count, scroll.itemEquipmentType};
    GamesparksManager::Instance.LogEventRequest("DT_ADD_SCROLLS", "SCROLL_JSON",
                                                WriteRecord(record).Write(),
                                                GamesparksData::UserData::AddScrollsResponse);
}

std::shared_ptr<ScrollItem> ItemManager::RandomScroll() {
    std::vector<std::shared_ptr<ScrollItem>> scrolls;
    for (auto& [id, item] : GamesparksData::ItemDataGS)
        if (auto scroll = std::dynamic_pointer_cast<ScrollItem>(item)) scrolls.push_back(scroll);
    if (scrolls.empty()) return nullptr;
    return std::static_pointer_cast<ScrollItem>(Chance().Pick(scrolls)->GetCopy());
}

std::shared_ptr<Item> ItemManager::CopyOfKind(int id) {
    auto kind = GamesparksData::ItemDataGS.find(id);
    if (kind != GamesparksData::ItemDataGS.end()) return kind->second->GetCopy();
    LogError("There is no item ", id);
    return nullptr;
}

std::shared_ptr<Item> ItemManager::ItemOf(const GamesparksData::InventoryItem& record) {
    std::shared_ptr<Item> item = CopyOfKind(record.ID);
    if (!item) return nullptr;
    item->LocalID = record.LocalID;
    item->Initialize(record.Level);
    return item;
}

void ItemManager::RemoveItem(const std::shared_ptr<Item>& item) {
    if (EquipmentScreen::Instance && EquipmentScreen::Instance->itemController)
        item->Remove(*EquipmentScreen::Instance->itemController);
    std::erase(itemsInInventory, item);
}
