// What the player wears, and the blueprints that improve it. The catalogue holds one of each kind;
// whatever is owned, found or shown is a copy with a level and a LocalID of its own.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class ItemController;

// Takes back what a stat has changed outside the stat block.
struct RemoveStatDelegate {
    void (*undo)(ItemController& itemController, float amount);
    std::optional<float> amount;  // of one use only: such an undo equals no other

    void operator()(ItemController& itemController) const {
        undo(itemController, amount.value_or(0));
    }
    bool operator==(const RemoveStatDelegate& other) const {
        return undo == other.undo && !amount && !other.amount;
    }
};

class Item : public std::enable_shared_from_this<Item> {
public:
    virtual ~Item() = default;

    int ID = 0;
    std::string LocalID;
    std::string LocalizationID;  // part of the keys of its texts, shared by all rarities
    std::string _name, _desc;
    ItemRarity _rarity{};
    ItemEquipmentType itemEquipmentType{};  // a blueprint's: what it improves
    int itemLevel = 0;
    std::vector<RemoveStatDelegate> RemoveItemActions;  // of the hero who wears it; never copied

    virtual std::shared_ptr<Item> GetCopy() const = 0;
    virtual bool Equals(const Item& other) const = 0;  // the same kind of thing
    virtual void Initialize(int value) { itemLevel = value; }
    virtual void Use(ItemController&) {}     // puts it on
    virtual void Remove(ItemController&) {}  // takes it off
    virtual void PickUp() = 0;               // is the player's from now on
    virtual void InitStatInfos() {}          // writes what its stats say
    const std::string& Name() const;         // in the player's language
    virtual SpriteName GetIcon() const = 0;
    virtual SpriteName GetBackground() const;  // of its icon: the rarity's

    void AddCustomRemoveAction(const RemoveStatDelegate& removeAction);
};

// One line of an item's values. It names the function that changes the hero.
struct ItemStatStruct {
    std::string name{}, number{}, desc{};  // written by that function
    bool hiddenStat = false;
    float val = 0;
    float increaseValue = 0;  // for each level above the first
    bool IsBaseStat = false;
    std::string selClass{}, selMethod{};

    float ValueAt(int level) const { return val + increaseValue * float(level - 1); }
};

class EquipableItem : public Item {
public:
    int upgradedItemID = 0;  // what three of a kind become
    std::vector<ItemStatStruct> itemStats;

    const ItemStatStruct* BaseStat() const;  // or null
    std::shared_ptr<Item> GetCopy() const override;
    bool Equals(const Item& other) const override;
    void Use(ItemController& itemController) override;
    void Remove(ItemController& itemController) override;
    void PickUp() override;
    void InitStatInfos() override;
    SpriteName GetIcon() const override;

    virtual void Apply(ItemController& itemController);  // onto a hero without items
};

class VisiblyEquipableItem : public EquipableItem {
public:
    std::string prefabLocation;  // the template of what is seen on the hero

    std::shared_ptr<Item> GetCopy() const override;
    void Apply(ItemController& itemController) override;

    SceneObject* GetAndInstantiatePrefab(ItemController& itemController) const;  // shows it there
};

class ScrollItem : public Item {
public:
    int count = 0;

    std::shared_ptr<Item> GetCopy() const override;
    bool Equals(const Item& other) const override;
    void Initialize(int value) override { count = itemLevel = value; }
    void PickUp() override;
    SpriteName GetIcon() const override;
    SpriteName GetBackground() const override;
};
