#include "game/stage/LootDropController.h"

#include "engine/StartOver.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/Replies.h"
#include "game/items/ItemManager.h"

using GamesparksData::PlayerData;

STARTS_OVER(LootDropController, LootToDrop)

void LootDropController::ConfigureLootDropList() {
    LootToDrop.clear();
    if (!IsSignedIn()) return;
    for (const GamesparksData::DropItem& drop : PlayerData.LootDrop.Items)
        Add(ItemManager::ItemFromRecord(drop.Item), drop.LevelToDrop);
    for (const GamesparksData::DropScroll& drop : PlayerData.LootDrop.Scrolls) {
        std::shared_ptr<Item> scroll = ItemManager::CreateItem(drop.Scroll.ID);
        if (scroll) scroll->Initialize(drop.Scroll.Count);
        Add(scroll, drop.LevelToDrop);
    }
}

void LootDropController::Add(const std::shared_ptr<Item>& item, int level) {
    if (item) LootToDrop.push_back({item, level});
}

void LootDropController::LootDropResponse(const BackendReply& reply) {
    if (IsError(reply, "Loot Drop Response: ")) return;
    const Json& response = reply.ScriptData["RESPONSE"];
    if (const Json* items = response.Find("Items"))
        PlayerData.LootDrop.Items = ReadList<GamesparksData::DropItem>(*items);
    if (const Json* scrolls = response.Find("Scrolls"))
        PlayerData.LootDrop.Scrolls = ReadList<GamesparksData::DropScroll>(*scrolls);
    ConfigureLootDropList();
}
