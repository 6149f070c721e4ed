// What the player owns, as objects that screens can show.
#pragma once

#include "engine/Component.h"
#include "game/equipment/Item.h"

class ItemManager : public Component {
public:
    static inline Ref<ItemManager> Instance;

    std::vector<std::shared_ptr<Item>> itemsInInventory;
    std::vector<std::shared_ptr<ScrollItem>> scrollItems;  // one stack a slot
    std::vector<std::shared_ptr<EquipableItem>> equippedItems;
    SpriteName ScrollBackground;

    // Tells nobody: the backend has it already.
    void AddItemNoGamesparks(const std::shared_ptr<Item>& item, bool refreshGrid);
    void RemoveItem(const std::shared_ptr<Item>& item);

protected:
    void OnCreate() override;
};
