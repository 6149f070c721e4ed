// An item on the fuse page: one that can be chosen, or a slot for a chosen one.
#pragma once

#include "engine/Component.h"
#include "game/items/Item.h"

class Image;
class Label;

class FuseItemSlot : public Component {
public:
    std::shared_ptr<EquipableItem> item;

    void Configure(const std::shared_ptr<EquipableItem>& shownItem);
    void Clear();

private:
    void OnSlotClick();

    bool remove = false;  // a tap takes the item out again
    Ref<Image> itemBackground, itemIcon;
    Ref<Label> itemLevelText;
    Ref<SceneObject> wornSign;
    Ref<SceneObject> emptySlot;  // covers the rest
};
