// What the player has too little of. Whoever sells something asks here first.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class Label;

// False when something is missing; the player is then led to where he gets the rest, and tries
// again.
bool CanPay(CurrencyType currency, int price);
// The same, and the backend can be asked, or he is told that it cannot.
bool CanBuy(CurrencyType currency, int price);
inline bool CanBuyForGems(int price) {
    return CanBuy(CurrencyType::Diamond, price);
}

// Sells the missing rest for gems.
class MissingCurrencyPopup : public Component {
public:
    // Without a content text that line is away.
    void ShowPopup(const std::string& headerText, int missingCurrencyAmount,
                   const std::string& contentText);

protected:
    void OnBuyButtonClick();
    void OnCloseButtonClick();

private:
    virtual float GemsFor(int amount) const = 0;
    virtual bool HasGems(int price) const = 0;
    virtual CurrencyType Currency() const = 0;
    virtual const char* Reason() const = 0;

    Ref<Label> _headerText, _contentText, _missingText, _buyButtonText;
    int _amountOfDiamonds = 0, missing = 0;
};

class MissingGoldPopup : public MissingCurrencyPopup {
public:
    static inline Ref<MissingGoldPopup> Instance;

protected:
    void OnCreate() override;

private:
    float GemsFor(int amount) const override;
    bool HasGems(int price) const override;
    CurrencyType Currency() const override { return CurrencyType::Coins; }
    const char* Reason() const override { return "BOUGHT GOLD"; }
};

class MissingTicketsPopup : public MissingCurrencyPopup {
public:
    static inline Ref<MissingTicketsPopup> Instance;

protected:
    void OnCreate() override;

private:
    float GemsFor(int amount) const override;
    bool HasGems(int price) const override;
    CurrencyType Currency() const override { return CurrencyType::Ticket; }
    const char* Reason() const override { return "BOUGHT TICKET"; }
};
