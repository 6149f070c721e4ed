// The shop, the wheel and the screens that show what the player gets. There are none yet.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

struct ChestItem {  // a card of the chest screen
    std::string Name, Description;
    ItemRarity Rarity{};
    SpriteName Icon;
};

class ChestControllerAlternate : public Component {
public:
    static inline Ref<ChestControllerAlternate> Instance;
    bool IsScreenOpen = false;
    void ShowScreen(const std::vector<ChestItem>&) {}
    void SetChestType(ChestType) {}
    void CloseScreen() {}
};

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

class ShopScreenController : public Component {
public:
    static inline Ref<ShopScreenController> Instance;
    bool ResponceWaitFlag = false;  // a crate has been paid, its answer is on the way
    SpriteName CoinPackIcon, DiamondIcons;
    void StopResponseCoroutine() {}
    void UpdateCrateButtonInterface() {}
    void ScrollToDiamonds() {}
};

class CrateRewardTimer : public Component {
public:
    void InitializeTimer() {}
};

class MenuSpinningWheel : public Component {
public:
    void SpinTheWhell() {}
};

class NewDailyGiftScreenControl : public Component {
public:
    static inline Ref<NewDailyGiftScreenControl> Instance;
    void InitializeDailyGiftUI() {}
    void PlayLastCollectedDailyGiftAnimation() {}
};

struct GenericRewardData {
    Enumerations::GenericRewardType GenericRewardType{};
    SpriteName Icon;
};

class GenericRewardManager : public Component {
public:
    static inline Ref<GenericRewardManager> Instance;
    std::vector<GenericRewardData> GenericRewards;
};
