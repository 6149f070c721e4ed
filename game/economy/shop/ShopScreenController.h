// The shop: crates, packs of coins and diamonds.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

class ManualScroll;

class ShopScreenController : public Component {
public:
    static inline Ref<ShopScreenController> Instance;
    bool ResponceWaitFlag = false;  // a crate has been paid, its answer is on the way
    SpriteName CoinPackIcon = "Coin", DiamondIcons = "Gem";
    Ref<ManualScroll> ShopManualScroll;
    Ref<SceneObject> DiamondPointRectTransform;  // where the diamonds begin

    void StopResponseCoroutine() {}
    void UpdateCrateButtonInterface() {}
    void ScrollToDiamonds();
    static void OpenDiamondOffers();  // from wherever the player is in the menu

protected:
    void OnCreate() override;
};
