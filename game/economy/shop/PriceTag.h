// What something costs, on a PriceButton or on a part of another button. The amount is red while
// the player has too little; the button can be pressed all the same, since it leads to where the
// missing rest is sold. The price then shakes.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/Enumerations.h"

class Image;
class Label;

class PriceTag : public Component {
public:
    void Set(CurrencyType newCurrency, int newAmount);  // 0: free
    bool IsAffordable() const;

protected:
    void CheckContent(ContentReport& report) const override;
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    int Amount() const;
    void ShowIcon();
    void OnPressed();  // shakes when the player has too little

    CurrencyType currency = CurrencyType::Diamond;
    std::string sign = "x";  // before the amount
    std::string setting;     // of the backend: a price, or prices by amounts
    Ref<Image> icon;
    Ref<Label> label;   // "x270", or nothing until it is set: others may write it too
    Color usual, edge;  // of its letters
};
