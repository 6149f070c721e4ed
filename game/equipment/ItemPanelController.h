// Shows one item, to equip or upgrade it. The backend performs upgrades; nothing changes until it
// replies.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/items/Item.h"

class Button;
class Image;
class Label;

// One of an item's stats, and what the next level adds to it.
class ItemStatLine : public Component {
public:
    void Show(const std::string& desc, const std::string& increase);
    bool Increases() const;

private:
    Ref<Label> descText, increaseText;
};

class ItemPanelController : public Component {
public:
    // Offers to put the item on if isEquip is set, otherwise to take it off.
    void Open(const std::shared_ptr<EquipableItem>& shownItem, bool isEquip);
    const std::shared_ptr<EquipableItem>& GetItem() const { return item; }

    // Called when the backend has replied.
    void OnUpgradeComplete();
    void OnUpgradeRefused();

private:
    void Equip();
    void Unequip();
    void Upgrade();
    void UpgradeFree();
    void Cancel();

    void RefreshUIItem();
    void ShowStats();
    void ShowPrice();
    bool IsFree() const;
    void RequestUpgrade(const char* event, int coins);
    Routine UpgradeAnim();

    Ref<Label> itemName, rarity, decription, itemLevelText;
    Ref<Image> header, rarityGround, icon, iconBackground, levelBar;
    Ref<SceneObject> statsContainer;
    Template<ItemStatLine> itemStatsPrefab;

    Ref<SceneObject> cost;
    Ref<Image> scrollIcon;
    Ref<Label> upgradeCost, upgradeMaterialText, coinUpgradeCost;

    Ref<Button> equipButton, unequipButton, upgradeButton, upgradeButtonFree;
    Ref<SceneObject> shine;  // behind an item that was just upgraded

    std::shared_ptr<EquipableItem> item;
    bool IsEquip_cached = false;
    std::shared_ptr<EquipableItem> EquipableItem_cached;  // awaits the backend's reply
    RoutineHandle upgradeCoroutine;
};
