// Explains what a kind of blueprint is for, and shows how many the player has.
#pragma once

#include "engine/Component.h"
#include "game/items/Item.h"

class Image;
class Label;

class ScrollItemPanelController : public Component {
public:
    void Open(const ScrollItem& item);

private:
    void Cancel();

    Ref<Label> itemName, description, countText;
    Ref<Image> icon;
};
