// Shapes that glow in the colour of an item's rarity: the ring around a dropped item, a stone on a
// weapon.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class RarityLight : public Component {
public:
    void Show(ItemRarity rarity);
};
