// Coin packs sold for gems: the cards in the shop, and the popup that confirms a purchase.
#pragma once

#include <functional>

#include "engine/Component.h"

class Label;
class PriceTag;

class ShopCoinPackUI : public Component {
protected:
    void OnFirstFrame() override;

private:
    int _id = 0;  // 1 to 3
    Ref<Label> _amountText;
    Ref<PriceTag> price;
};

class BuyCoinPackPopup : public Component {
public:
    static inline Ref<BuyCoinPackPopup> Instance;
    void ShowPopup(const std::string& headerText, int price, int amount,
                   std::function<void()> callback);

protected:
    void OnCreate() override;

private:
    void OnBuyButtonClick();

    Ref<Label> _headerText, _amountText;
    Ref<PriceTag> price;
    std::function<void()> _callback;  // buys the pack
};
