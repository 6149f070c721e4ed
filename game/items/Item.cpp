#include "game/items/Item.h"

#include <algorithm>

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "game/items/ItemAdapter.h"
#include "game/items/ItemController.h"
#include "game/items/ItemManager.h"
#include "game/items/RarityLight.h"
#include "game/items/Stats.h"
#include "game/services/LocalizationController.h"

DESCRIBE(ItemStatStruct, void, name, desc, hiddenStat, val, increaseValue, IsBaseStat, selClass,
         selMethod)
DESCRIBE(Item, void, ID, LocalID, LocalizationID, _name, _desc, _rarity, itemEquipmentType,
         itemLevel)
DESCRIBE(EquipableItem, Item, upgradedItemID, itemStats)
DESCRIBE(VisiblyEquipableItem, EquipableItem, prefabLocation)
DESCRIBE(ScrollItem, Item, count)

void Item::AddCustomRemoveAction(const RemoveStatDelegate& removeAction) {
    if (std::ranges::find(RemoveItemActions, removeAction) == RemoveItemActions.end())
        RemoveItemActions.push_back(removeAction);
}

template <class Kind>
static std::shared_ptr<Item> CopyOf(const Kind& item) {
    auto copy = std::make_shared<Kind>(item);
    copy->RemoveItemActions.clear();
    return copy;
}
std::shared_ptr<Item> EquipableItem::GetCopy() const {
    return CopyOf(*this);
}
std::shared_ptr<Item> VisiblyEquipableItem::GetCopy() const {
    return CopyOf(*this);
}
std::shared_ptr<Item> ScrollItem::GetCopy() const {
    return CopyOf(*this);
}

bool EquipableItem::Equals(const Item& other) const {
    return dynamic_cast<const EquipableItem*>(&other) && other._name == _name &&
           other._rarity == _rarity && other.itemEquipmentType == itemEquipmentType;
}
bool ScrollItem::Equals(const Item& other) const {
    return dynamic_cast<const ScrollItem*>(&other) && other.itemEquipmentType == itemEquipmentType;
}

static bool IsEquipped(const Item& item) {
    return ItemManager::Instance && ItemManager::Instance->FindEquipped(item.LocalID);
}

const ItemStatStruct* EquipableItem::BaseStat() const {
    auto stat = std::ranges::find(itemStats, true, &ItemStatStruct::IsBaseStat);
    return stat == itemStats.end() ? nullptr : &*stat;
}

void EquipableItem::Use(ItemController& itemController) {
    itemController.EquipItem(std::static_pointer_cast<EquipableItem>(shared_from_this()));
}

void EquipableItem::Remove(ItemController& itemController) {
    if (IsEquipped(*this))
        itemController.UnequipItem(std::static_pointer_cast<EquipableItem>(shared_from_this()));
}

void EquipableItem::PickUp() {
    if (ItemManager::Instance) ItemManager::Instance->AddItem(*this);
}
void ScrollItem::PickUp() {
    ItemManager::AddScrollToGamesparks(*this);
}

void EquipableItem::InitStatInfos() {
    for (ItemStatStruct& stat : itemStats) CallStat(stat, this, nullptr, false);
}

void EquipableItem::Apply(ItemController& itemController) {
    for (ItemStatStruct& stat : itemStats) CallStat(stat, this, &itemController, true);
}

void VisiblyEquipableItem::Apply(ItemController& itemController) {
    EquipableItem::Apply(itemController);
    GetAndInstantiatePrefab(itemController);
}

SceneObject* VisiblyEquipableItem::GetAndInstantiatePrefab(ItemController& itemController) const {
    SceneObject* model = Create(TemplateNamed(prefabLocation));
    if (!model) return nullptr;
    for (ItemAdapter* adapter : model->GetAllInChildren<ItemAdapter>()) {
        adapter->Adapt(itemController);
        itemController.itemAdapters[itemEquipmentType].push_back(adapter);
    }
    if (auto* light = model->GetInChildren<RarityLight>()) light->Show(_rarity);
    return model;
}

// All rarities of an item share one icon.
SpriteName EquipableItem::GetIcon() const {
    SpriteName icon("Item" + LocalizationID);
    if (icon.Size().x > 0) return icon;
    static constexpr const char* slots[] = {"Helmet", "Gloves", "Necklace",
                                            "Armor",  "Boots",  "Staff"};
    return slots[int(itemEquipmentType)];
}

SpriteName ScrollItem::GetIcon() const {
    return ItemManager::ScrollIcon(itemEquipmentType);
}

const std::string& Item::Name() const {
    return LocalizationController::GetSingleText("Item_" + LocalizationID + "_Name");
}

SpriteName Item::GetBackground() const {
    return ItemManager::RarityBackground(_rarity);
}
SpriteName ScrollItem::GetBackground() const {
    return ItemManager::Instance ? ItemManager::Instance->ScrollBackground : SpriteName();
}
