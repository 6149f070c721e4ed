// Tells what blueprints are for, and how many there are.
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
