#include "game/equipment/ItemReplies.h"

#include "game/backend/Replies.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/FuseScreen.h"
#include "game/equipment/FuseScreenEffect.h"
#include "game/equipment/ItemPanelController.h"
#include "game/items/ItemManager.h"
#include "game/items/PlayerItemController.h"
#include "game/services/InGameEvents.h"
#include "game/services/UINotification.h"

using namespace GamesparksData;

static void SetScrollCount(ItemEquipmentType slot, int count) {
    auto stack = std::ranges::find(PlayerData.Scrolls, slot, &ScrollItemGS::ItemType);
    if (stack != PlayerData.Scrolls.end()) stack->Count = count;
    if (!ItemManager::Instance) return;
    for (auto& scroll : ItemManager::Instance->scrollItems)
        if (scroll->itemEquipmentType == slot) scroll->count = count;
}

static std::shared_ptr<Item> FindItem(const std::string& localID) {
    if (!ItemManager::Instance) return nullptr;
    auto& items = ItemManager::Instance->itemsInInventory;
    auto found = std::ranges::find(items, localID, [](auto& item) { return item->LocalID; });
    return found == items.end() ? nullptr : *found;
}

void LevelUpItemResponse(const BackendReply& reply) {
    EquipmentScreen* screen = EquipmentScreen::Instance.Get();
    ItemPanelController* panel = screen ? screen->itemPanelController.Get() : nullptr;
    if (IsError(reply, "Level Up Item Response: ")) {
        if (panel) panel->OnUpgradeRefused();
        return;
    }
    const Json& response = ResponseOf(reply);
    const std::string& localID = GetRequired(response, "LocalID").Text();
    int level = GetRequired(response, "Level").Int();
    PlayerData.Coins = GetRequired(response, "Coins").Int();
    SetScrollCount(ItemEquipmentType(GetRequired(response, "ItemType").Int()),
                   GetRequired(response, "ScrollCount").Int());
    auto owned = std::ranges::find(PlayerData.Inventory, localID, &InventoryItem::LocalID);
    if (owned != PlayerData.Inventory.end()) owned->Level = level;
    std::shared_ptr<Item> item = FindItem(localID);
    if (item) item->itemLevel = level;

    if (screen) {
        EquipmentScreen::RefreshAll();
        if (panel) panel->OnUpgradeComplete();
        screen->InitializeMenu();
    }
    if (item) InGameEvents::EquipmentUpgraded(item->ID);
}

// Equips the new item in place of a worn one. The loadout stored on this device must also drop the
// consumed items, or the next sign-in would bring them back.
static void EquipReplacement(const std::shared_ptr<Item>& item) {
    auto& equipped = ItemManager::Instance->equippedItems;
    if (EquipmentScreen::Instance && EquipmentScreen::Instance->itemController)
        item->Use(*EquipmentScreen::Instance->itemController);
    else  // a run has begun meanwhile
        equipped.push_back(std::static_pointer_cast<EquipableItem>(item));
    PlayerData.Loadout.push_back(item->LocalID);
    PlayerItemController::SendLoadout();
}

// The player may have left the page in the meantime.
void FuseItemResponse(const BackendReply& reply) {
    if (IsError(reply, "Fuse Item Response: ")) return;
    const Json& response = ResponseOf(reply);
    const Json& removed = GetRequired(response, "RemovedItems");
    auto record = Read<InventoryItem>(GetRequired(response, "NewItem"));
    std::vector<std::shared_ptr<Item>> consumed;
    bool wasEquipped = false;
    for (const Json& entry : removed.Items()) {
        const std::string& localID = entry.Text();
        std::erase(PlayerData.Loadout, localID);
        std::erase_if(PlayerData.Inventory, [&](auto& item) { return item.LocalID == localID; });
        std::shared_ptr<Item> item = FindItem(localID);
        if (!item) continue;
        wasEquipped |= ItemManager::Instance->FindEquipped(localID) != nullptr;
        if (EquipmentScreen::Instance && EquipmentScreen::Instance->itemController)
            item->Remove(*EquipmentScreen::Instance->itemController);
        ItemManager::Instance->RemoveItem(item);
        consumed.push_back(item);
    }
    PlayerData.Inventory.push_back(record);
    std::shared_ptr<Item> item = ItemManager::AddFromRecord(record, false);
    if (!item) return;
    if (wasEquipped) EquipReplacement(item);

    if (FuseScreenEffect::Instance) FuseScreenEffect::Instance->Open(consumed, item);
    UINotification::RefreshAll();
    EquipmentScreen::RefreshAll();
    if (FuseScreen::Instance) FuseScreen::Instance->Back();
    InGameEvents::EquipmentFused(item->ID);
}
