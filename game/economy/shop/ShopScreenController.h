// The shop: crates, packs of coins and diamonds.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

class ShopScreenController : public Component {
public:
    static inline Ref<ShopScreenController> Instance;
    bool ResponceWaitFlag = false;  // a crate has been paid, its answer is on the way
    SpriteName CoinPackIcon, DiamondIcons;
    void StopResponseCoroutine() {}
    void UpdateCrateButtonInterface() {}
    void ScrollToDiamonds() {}
    static void OpenDiamondOffers();  // from wherever the player is in the menu
};
