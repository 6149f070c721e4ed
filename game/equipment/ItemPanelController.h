// Shows one item: to wear it, or to raise its level. The backend decides about levels; nothing
// changes before it has answered.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/items/Item.h"

class Button;
class Image;
class Label;

// One of an item's values, and what the next level adds to it.
class ItemStatLine : public Component {
public:
    void Show(const std::string& desc, const std::string& increase);
    bool Increases() const;

private:
    Ref<Label> descText, increaseText;
};

class ItemPanelController : public Component {
public:
    // The item can be put on, or else taken off.
    void Open(const std::shared_ptr<EquipableItem>& shownItem, bool isEquip);
    const std::shared_ptr<EquipableItem>& GetItem() const { return item; }

    // The backend has answered.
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
    void AskForLevel(const char* event, int coins);
    Routine UpgradeAnim();

    Ref<Label> itemName, rarity, decription, itemLevelText;
    Ref<Image> header, rarityGround, icon, iconBackground, levelBar;
    Ref<SceneObject> statsContainer;
    Template<ItemStatLine> itemStatsPrefab;

    Ref<SceneObject> cost;
    Ref<Image> scrollIcon;
    Ref<Label> upgradeCost, upgradeMaterialText, coinUpgradeCost;

    Ref<Button> equipButton, unequipButton, upgradeButton, upgradeButtonFree;
    Ref<SceneObject> shine;  // behind an item that has just risen

    std::shared_ptr<EquipableItem> item;
    bool IsEquip_cached = false;
    std::shared_ptr<EquipableItem> EquipableItem_cached;  // waits for the backend's answer
    RoutineHandle upgradeCoroutine;
};
