// Shapes that shine in the colour of an item's rarity: the ring round one that lies in the room, a
// stone on a weapon.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class RarityLight : public Component {
public:
    void Show(ItemRarity rarity);
};
