// Turns the items that an enemy carries into pickups when it has been killed.
#pragma once

#include <memory>

#include "engine/Component.h"

class Item;

class DropController : public Component {
public:
    std::vector<std::shared_ptr<Item>> itemsToDrop;
    void Drop();  // if it has been beaten

protected:
    void OnDestroy() override;
};
