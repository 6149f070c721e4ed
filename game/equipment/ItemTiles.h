// Tiles for items and blueprints on the equipment page. A tap opens their details.
#pragma once

#include "engine/Component.h"
#include "game/items/Item.h"

class Image;
class Label;

// An item in the inventory, or one of the hero's slots.
class UI_Item : public Component {
public:
    std::shared_ptr<EquipableItem> item;
    bool remove = false;  // true for the hero's slots: a tap offers to take the item off

    void Configure(const std::shared_ptr<EquipableItem>& shownItem);
    void Unequip();  // empties the slot

private:
    void OnClick();

    Ref<Image> itemIcon, itemBackground;
    Ref<Label> levelText;
    Ref<SceneObject> emptySlot, filledSlot;  // emptySlot covers the rest of the tile
};

class UI_ScrollItem : public Component {
public:
    void Configure(const std::shared_ptr<ScrollItem>& scroll);

private:
    void OnClick();

    std::shared_ptr<ScrollItem> item;
    Ref<Image> itemIcon, itemBackground;
    Ref<Label> countText;
};

// Shows the main stat of the item worn in one slot.
class EquipedItemStatText : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void SetText();
    void ItemEquippedOrUpgraded(int) { SetText(); }

    ItemEquipmentType _itemEquipmentType{};
    Ref<Label> _statText;
};
