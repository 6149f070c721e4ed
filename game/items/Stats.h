// What the values of items do. A line names a function by class and method; the backend's catalogue
// decides, so the names are data, letter for letter.
#pragma once

#include <functional>

#include "game/items/Item.h"

// Writes the line's name and description. With `execute` it also changes whom the controller
// belongs to, and leaves the undo of whatever lies outside the stat block on the item. A skill that
// comes later is improved without an item.
using StatFunction = std::function<void(ItemStatStruct& itemStatStruct, Item* item,
                                        ItemController* itemController, bool execute)>;

struct StatMethod {
    std::string_view selClass, selMethod;
    StatFunction function;
};

// Each file of stats lists its own: static const StatMethods health{{{"HealthStat", ...}}};
struct StatMethods {
    explicit StatMethods(const std::vector<StatMethod>& methods);
};

// Does what the line names. An unknown name is an error of the data: nothing happens.
void CallStat(ItemStatStruct& itemStatStruct, Item* item, ItemController* itemController,
              bool execute);

// The line's own value; the talent for it raises what is an item's main value.
float EnhanceEquipmentCalculation(const ItemStatStruct& itemStatStruct);
