// Shows one item, to wear or to improve it.
#pragma once

#include "engine/Component.h"
#include "game/equipment/Item.h"

class ItemPanelController : public Component {
public:
    std::shared_ptr<EquipableItem> GetItem() const { return nullptr; }  // the one it shows
    void OnUpgradeComplete() {}
};
