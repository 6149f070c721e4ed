// Diamond packs sold for real money, both in the menu's shop and during a stage.
#pragma once

#include "game/platform/IAPManager.h"

class Label;

// Buys one of packs 1 to 6. The handler receives the backend's reply once the player has paid.
void BuyDiamondPack(int index, IAPManager::ResponseHandler handler);

// Fills in a pack's tile as soon as the store has provided its data.
class DiamondPackUI : public Component {
public:
    std::string Name;  // such as "VG_DIAMOND_PACK_1"
    void SetData(const std::string& description, const std::string& price, int amount);

protected:
    void OnFrame() override;

private:
    Ref<Label> _descriptionText, _priceText, _amountText;
    bool isFilled = false;
};

// Sells the packs in the menu's shop, and shows a popup if the store hasn't responded for a while.
class DiamondPacks : public Component {
public:
    void OnDiamondPackClick(int index);

protected:
    void OnFrame() override;

private:
    float waitingTime = 0;  // seconds without a response from the store
};
