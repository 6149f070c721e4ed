// The page on which items are worn and improved.
#pragma once

#include "engine/Component.h"

class ItemController;
class ItemPanelController;

class EquipmentScreen : public Component {
public:
    static inline Ref<EquipmentScreen> Instance;

    Ref<ItemController> itemController;
    Ref<ItemPanelController> itemPanelController;

    static void RefreshGrids() {}  // of items and blueprints, if the page exists
    void RefreshScrollGridContent() {}
    void RefreshItemGridContent() {}
    void RefreshEquipmentLoadout() {}
    void InitializeMenu() {}
    void UpdatePlayerParametersStats() {}
};
