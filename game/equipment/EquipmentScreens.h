// The pages on which items are worn, improved and fused. There are none yet.
#pragma once

#include <map>

#include "engine/Component.h"
#include "game/equipment/Item.h"

class ItemController : public Component {
public:
    std::map<ItemEquipmentType, std::shared_ptr<EquipableItem>> EquippedItems;
};

class ItemPanelController : public Component {
public:
    void OnUpgradeComplete() {}
};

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

struct FuseItemSlot {
    std::shared_ptr<Item> item;
    void Clear() { item = nullptr; }
};

class FuseScreen : public Component {
public:
    static inline Ref<FuseScreen> Instance;

    std::vector<FuseItemSlot> fuseItemList;

    void RefreshGrid() {}
    void Back() {}
};

class FuseScreenEffect : public Component {
public:
    static inline Ref<FuseScreenEffect> Instance;
    void Open(const std::vector<std::shared_ptr<Item>>&, const std::shared_ptr<Item>&) {}
};

// The small signs on the menu's buttons that something waits there.
class NotificationManager {
public:
    static void RefreshAllNotifications() {}
};
