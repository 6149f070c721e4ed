// An item that lies in the level until it is picked up.
#pragma once

#include "engine/Component.h"

class Item;

class DroppedItem : public Component {
public:
    std::shared_ptr<Item> item;
    void OnPickUp() {}
};
