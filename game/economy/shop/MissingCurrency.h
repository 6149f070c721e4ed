// Handles purchases the player can't afford. Everything that sells something checks here first.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class Label;

// Returns false if the player can't afford it, and sends them to where they can get the rest.
bool EnsureCanPay(CurrencyType currency, int price);
// Also returns false if the backend can't be reached, and tells the player so.
bool EnsureCanBuy(CurrencyType currency, int price);
inline bool EnsureCanBuyForGems(int price) {
    return EnsureCanBuy(CurrencyType::Diamond, price);
}

// Sells the missing amount for gems.
class MissingCurrencyPopup : public Component {
public:
    // An empty contentText hides that line.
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
