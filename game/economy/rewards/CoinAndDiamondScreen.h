// Shows one reward as a card that turns over.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

struct FlipRewards {  // a card of the screen below
    SpriteName Sprite, BackgroundSprite;
    std::string Name, Description;
    bool ToUpper = false;
};

class CoinAndDiamondScreen : public Component {
public:
    using FlipRewards = ::FlipRewards;
    static inline Ref<CoinAndDiamondScreen> Instance;
    void Open(const SpriteName&, const std::string&, const std::string&, const SpriteName&, bool) {}
};
