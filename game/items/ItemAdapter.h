// Attached to an item's model; fits it to the character that wears it.
#pragma once

#include "engine/Component.h"

class ItemController;

class ItemAdapter : public Component {
public:
    virtual void Adapt(ItemController& itemController) = 0;
    virtual void Remove(ItemController& itemController) = 0;
};
