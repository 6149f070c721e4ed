#include "game/equipment/Item.h"

#include "engine/Describe.h"

DESCRIBE(ItemStatStruct, void, name, desc, hiddenStat, val, increaseValue, IsBaseStat, selClass,
         selMethod)
DESCRIBE(Item, void, ID, LocalID, LocalizationID, _name, _desc, _rarity, itemEquipmentType,
         itemLevel)
DESCRIBE(EquipableItem, Item, upgradedItemID, itemStats)
DESCRIBE(VisiblyEquipableItem, EquipableItem, prefabLocation)
DESCRIBE(ScrollItem, Item, count)
