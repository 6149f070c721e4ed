// The items that a run drops.
#pragma once

#include <string>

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
