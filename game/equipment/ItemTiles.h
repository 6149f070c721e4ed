// How items and blueprints lie on the equipment page. A tap tells more about them.
#pragma once

#include "engine/Component.h"
#include "game/items/Item.h"

class Image;
class Label;

// An owned item, or a place of the hero for one.
class UI_Item : public Component {
public:
    std::shared_ptr<EquipableItem> item;
    bool remove = false;  // one of the hero's places: what lies here can be taken off

    void Configure(const std::shared_ptr<EquipableItem>& shownItem);
    void Unequip();  // nothing lies here

private:
    void OnClick();

    Ref<Image> itemIcon, itemBackground;
    Ref<Label> levelText;
    Ref<SceneObject> emptySlot, filledSlot;  // the first covers the rest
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

// The main value of what the hero wears in one place.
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
