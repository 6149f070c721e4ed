// What the stats of items do. Each stat names a function by class and method. The names come from
// the backend's catalogue, so they must match it exactly.
#pragma once

#include <functional>

#include "game/items/Item.h"

// Fills in the stat's name and description. With `execute`, it also changes the controller's
// character. Changes outside CharacterParameters aren't reset along with those, so it stores on the
// item how to undo them. `item` is null when the stat improves a skill that was gained after the
// item had been put on.
using StatFunction = std::function<void(ItemStatStruct& itemStatStruct, Item* item,
                                        ItemController* itemController, bool execute)>;

struct StatMethod {
    std::string_view selClass, selMethod;
    StatFunction function;
};

// Each file of stats registers its own: static const StatMethods health{{{"HealthStat", ...}}};
struct StatMethods {
    explicit StatMethods(const std::vector<StatMethod>& methods);
};

// Calls the function that the stat names. An unknown name only logs an error.
void CallStat(ItemStatStruct& itemStatStruct, Item* item, ItemController* itemController,
              bool execute);

// The stat's value at item level 1, raised by the equipment talent if this is the item's base stat.
// Returns -1 when signed out.
float EnhanceEquipmentCalculation(const ItemStatStruct& itemStatStruct);
