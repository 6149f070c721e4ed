// How items and blueprints lie on the equipment page.
#pragma once

#include "engine/Component.h"
#include "game/equipment/Item.h"

class Image;
class Label;

// An owned item, or a place of the hero for one.
class UI_Item : public Component {
public:
    std::shared_ptr<EquipableItem> item;
    bool remove = false;  // a tap takes the item off instead of putting it on

    void Configure(const std::shared_ptr<EquipableItem>& shownItem);
    void Unequip();  // nothing lies here

private:
    void OnClick();

    Ref<Image> itemIcon, itemBackground;
    Ref<Label> levelText;
    Ref<SceneObject> emptySlot;  // covers the rest
};

class UI_ScrollItem : public Component {
public:
    void Configure(const ScrollItem& scroll);

private:
    Ref<Image> itemIcon, itemBackground;
    Ref<Label> countText;
};
