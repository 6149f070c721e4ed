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

    void RefreshScrollGridContent() {}
    void RefreshItemGridContent() {}
    void RefreshEquipmentLoadout() {}
    void InitializeMenu() {}
    void UpdatePlayerParametersStats() {}
};
