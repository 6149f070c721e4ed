// What the player owns, as objects that screens can show.
#pragma once

#include "engine/Component.h"
#include "game/equipment/Item.h"

namespace GamesparksData {
struct InventoryItem;
}

class ItemManager : public Component {
public:
    static inline Ref<ItemManager> Instance;

    static inline std::vector<std::shared_ptr<Item>> playthroughPickedUpLoot;  // of this run

    std::vector<std::shared_ptr<Item>> itemsInInventory;
    std::vector<std::shared_ptr<ScrollItem>> scrollItems;  // one stack a slot
    std::vector<std::shared_ptr<EquipableItem>> equippedItems;
    SpriteName ScrollBackground;

    // New things: the backend is told.
    void AddItem(const std::shared_ptr<Item>& item);
    static void AddScrollToGamesparks(const ScrollItem& scroll);
    static std::shared_ptr<ScrollItem> RandomScroll();  // of the catalogue; none without one
    // Copies of the catalogue's; none, with an error, for an unknown kind.
    static std::shared_ptr<Item> CopyOfKind(int id);
    static std::shared_ptr<Item> ItemOf(const GamesparksData::InventoryItem& record);
    SpriteName RarityBackground(ItemRarity rarity) const;

    // Tells nobody: the backend has it already.
    void AddItemNoGamesparks(const std::shared_ptr<Item>& item, bool refreshGrid);
    void RemoveItem(const std::shared_ptr<Item>& item);

protected:
    void OnCreate() override;
};
