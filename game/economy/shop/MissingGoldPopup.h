// Sells the coins that are missing for something, for gems. Whoever wanted that tries it again
// then.
#pragma once

#include "engine/Component.h"

class Label;

class MissingGoldPopup : public Component {
public:
    static inline Ref<MissingGoldPopup> Instance;

    // Without a content text that line is away.
    void ShowPopup(const std::string& headerText, int missingCurrencyAmount,
                   const std::string& contentText);

protected:
    void OnCreate() override;

private:
    void OnBuyButtonClick();
    void OnCloseButtonClick();

    Ref<Label> _headerText, _contentText, _missingText, _buyButtonText;
    int _amountOfDiamonds = 0, _missingGoldAmount = 0;
};
