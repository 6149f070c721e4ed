// A price, on a PriceButton or on part of another button. It is red while the player can't afford
// it. The button still works then, since it leads to where the missing amount is sold; the price
// just shakes when pressed.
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
    void OnPressed();  // shakes the price if the player can't afford it

    CurrencyType currency = CurrencyType::Diamond;
    std::string sign = "x";  // in front of the amount
    std::string setting;     // backend setting with a price, or with prices by amount
    Ref<Image> icon;
    Ref<Label> label;           // such as "x270"; empty until set, and other code may write it too
    Color usualColor, outline;  // of the text
};
