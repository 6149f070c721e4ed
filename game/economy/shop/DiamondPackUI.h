// A pack of diamonds for real money, in the shop and in a stage.
#pragma once

#include "game/platform/IAPManager.h"

class Label;

// Packs 1 to 6. The handler hears the backend's answer once the player has paid.
void BuyDiamondPack(int index, IAPManager::ResponseHandler handler);

// Writes on a tile what the store tells, as soon as it answers.
class DiamondPackUI : public Component {
public:
    std::string Name;  // "VG_DIAMOND_PACK_1"
    void SetData(const std::string& description, const std::string& price, int amount);

protected:
    void OnFrame() override;

private:
    Ref<Label> _descriptionText, _priceText, _amountText;
    bool isFilled = false;
};

// Sells them in the menu's shop, and tells when the store has been silent for a while.
class DiamondPacks : public Component {
public:
    void OnDiamondPackClick(int index);

protected:
    void OnFrame() override;

private:
    float silence = 0;  // seconds
};
