// Gifts beside a chapter's path on the map, for players who have reached their stage.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/Enumerations.h"

class Item;
struct FlipRewards;

// A single reward in such a gift.
class MapReward {
public:
    virtual ~MapReward() = default;
    virtual void Take(const std::string& id) const = 0;      // the backend credits an id only once
    virtual std::vector<FlipRewards> GetUIInfo() const = 0;  // the cards to show
};

class CurrencyMapReward : public MapReward {
public:
    int Value = 0;
    void Take(const std::string& id) const override;
    std::vector<FlipRewards> GetUIInfo() const override;

protected:
    CurrencyMapReward(CurrencyType currency, const char* reason, const char* icon, const char* name)
        : currency(currency), reason(reason), icon(icon), name(name) {}

private:
    CurrencyType currency;
    const char *reason, *icon, *name;
};
class CoinReward : public CurrencyMapReward {
public:
    CoinReward() : CurrencyMapReward(CurrencyType::Coins, "MAP_REWARD", "Coin", "Shop_Gold") {}
};
class DiamondsReward : public CurrencyMapReward {
public:
    DiamondsReward()
        : CurrencyMapReward(CurrencyType::Diamond, "TUTORIAL_REWARD", "Gem", "Shop_Gems") {}
};
class EnergyMapReward : public CurrencyMapReward {
public:
    EnergyMapReward()
        : CurrencyMapReward(CurrencyType::Energy, "ENERGY MAP REWARD", "Energy", "Shop_Energy") {}
};

class ItemMapReward : public MapReward {
public:
    int ItemID = 0;
    int Count = 1;  // of blueprints
    void Take(const std::string& id) const override;
    std::vector<FlipRewards> GetUIInfo() const override;

private:
    std::shared_ptr<Item> MakeItem() const;
};

class ChestMapReward : public MapReward {
public:
    std::vector<std::shared_ptr<MapReward>> chestContents;
    void Take(const std::string& id) const override;
    std::vector<FlipRewards> GetUIInfo() const override;
};
