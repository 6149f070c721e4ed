// The six items that the hero wears.
#pragma once

#include <map>

#include "engine/Component.h"
#include "game/equipment/Item.h"

class ItemController : public Component {
public:
    std::map<ItemEquipmentType, std::shared_ptr<EquipableItem>> EquippedItems;
};
