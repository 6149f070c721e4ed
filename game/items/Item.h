// Equipment, and the blueprints that upgrade it. The catalogue holds one of each kind; every item
// that is owned, found or shown is a copy with its own level and LocalID.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/SceneObject.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class ItemController;

// Undoes what a stat has changed outside the hero's PlayerParameters.
struct RemoveStatDelegate {
    void (*undo)(ItemController& itemController, float amount);
    std::optional<float> amount;  // if set, the undo belongs to a single use and equals no other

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
    std::string LocalizationID;  // part of its text keys, shared by all rarities
    std::string _name, _desc;
    ItemRarity _rarity{};
    ItemEquipmentType itemEquipmentType{};  // for a blueprint: the slot it upgrades
    int itemLevel = 0;
    std::vector<RemoveStatDelegate> RemoveItemActions;  // for the hero who wears it; never copied

    virtual std::shared_ptr<Item> GetCopy() const = 0;
    virtual bool Equals(const Item& other) const = 0;  // whether both are of the same kind
    virtual void Initialize(int value) { itemLevel = value; }
    virtual void Use(ItemController&) {}     // puts it on
    virtual void Remove(ItemController&) {}  // takes it off
    virtual void PickUp() = 0;               // adds it to what the player owns
    virtual void InitStatInfos() {}          // fills in the descriptions of its stats
    const std::string& Name() const;         // in the player's language
    virtual SpriteName GetIcon() const = 0;
    virtual SpriteName GetBackground() const;  // behind its icon, by rarity

    void AddCustomRemoveAction(const RemoveStatDelegate& removeAction);
};

// One of an item's stats. It names the function that applies it to the hero.
struct ItemStatStruct {
    std::string name{}, number{}, desc{};  // filled in by that function
    bool hiddenStat = false;
    float val = 0;
    float increaseValue = 0;  // for each level above the first
    bool IsBaseStat = false;
    std::string selClass{}, selMethod{};

    float ValueAt(int level) const { return val + increaseValue * float(level - 1); }
};

class EquipableItem : public Item {
public:
    int upgradedItemID = 0;  // what three of a kind fuse into
    std::vector<ItemStatStruct> itemStats;

    const ItemStatStruct* BaseStat() const;  // may be null
    std::shared_ptr<Item> GetCopy() const override;
    bool Equals(const Item& other) const override;
    void Use(ItemController& itemController) override;
    void Remove(ItemController& itemController) override;
    void PickUp() override;
    void InitStatInfos() override;
    SpriteName GetIcon() const override;

    virtual void Apply(ItemController& itemController);  // call after the hero's items were reset
};

class VisiblyEquipableItem : public EquipableItem {
public:
    std::string prefabLocation;  // template of the model shown on the hero

    std::shared_ptr<Item> GetCopy() const override;
    void Apply(ItemController& itemController) override;

    SceneObject* GetAndInstantiatePrefab(ItemController& itemController) const;  // shows the model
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
