// Items that a run drops. Nobody rolls loot yet: the list is empty.
#pragma once

#include "engine/Component.h"

class Item;

struct LootItemData {
    std::shared_ptr<Item> itemToDrop;
    int stageToDrop = 0;  // the first level, counted from 0, in which it may drop
};

struct LootUIData {  // a row of the end screen
    std::string ImageSprite, BackgroundSprite, ValueText;
};

class LootDropController {
public:
    static inline std::vector<LootItemData> LootToDrop;
    static void ConfigureLootDropList() {}  // from the profile
};

// An item that lies in the level until it is picked up.
class DroppedItem : public Component {
public:
    std::shared_ptr<Item> item;
    void OnPickUp() {}
};
