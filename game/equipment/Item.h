// What the player wears, and the blueprints that improve it. The catalogue holds one of each kind;
// whatever is owned, found or shown is a copy with a level and a LocalID of its own.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class ItemController;

class Item {
public:
    virtual ~Item() = default;

    int ID = 0;
    std::string LocalID;
    std::string LocalizationID;  // part of the keys of its texts
    std::string _name, _desc;
    ItemRarity _rarity{};
    ItemEquipmentType itemEquipmentType{};  // a blueprint's: what it improves
    int itemLevel = 0;

    virtual std::shared_ptr<Item> GetCopy() const = 0;
    virtual bool Equals(const Item& other) const { return this == &other; }  // the same kind
    virtual void Initialize(int value) { itemLevel = value; }
    virtual SpriteName GetIcon() const { return {}; }
    virtual void Use(ItemController&) {}
    virtual void Remove(ItemController&) {}
};

// Names the function that changes the hero.
struct ItemStatStruct {
    std::string name, desc;
    bool hiddenStat = false;
    float val = 0;
    float increaseValue = 0;  // for each level above the first
    bool IsBaseStat = false;
    std::string selClass, selMethod;
};

class EquipableItem : public Item {
public:
    int upgradedItemID = 0;  // what three of a kind become
    std::vector<ItemStatStruct> itemStats;

    bool Equals(const Item& other) const override {
        return dynamic_cast<const EquipableItem*>(&other) && other._name == _name &&
               other._rarity == _rarity && other.itemEquipmentType == itemEquipmentType;
    }
    std::shared_ptr<Item> GetCopy() const override {
        return std::make_shared<EquipableItem>(*this);
    }
};

class VisiblyEquipableItem : public EquipableItem {
public:
    std::string prefabLocation;  // the template of what is seen on the hero

    void GetAndInstantiatePrefab(ItemController&) const {}  // shows it there

    std::shared_ptr<Item> GetCopy() const override {
        return std::make_shared<VisiblyEquipableItem>(*this);
    }
};

class ScrollItem : public Item {
public:
    int count = 0;

    bool Equals(const Item& other) const override {
        return dynamic_cast<const ScrollItem*>(&other) &&
               other.itemEquipmentType == itemEquipmentType;
    }
    std::shared_ptr<Item> GetCopy() const override { return std::make_shared<ScrollItem>(*this); }
    void Initialize(int value) override { count = itemLevel = value; }
};
