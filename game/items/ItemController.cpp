#include "game/items/ItemController.h"

#include "engine/SceneObject.h"
#include "game/combat/PlayerParameters.h"
#include "game/items/ItemAdapter.h"
#include "game/multiplayer/CoopStatsController.h"

DESCRIBE(ItemTypeToTransformMapStruct, void, ItemEquipmentType, objTransform)
DESCRIBE(ItemController, Component, ItemTypeToTransformMap)

void ItemController::OnCreate() {
    CoopStatsController = object->Get<::CoopStatsController>();
}

void ItemController::OnFirstFrame() {
    InitializeBasePlayerParameters();
}

void ItemController::InitializeBasePlayerParameters() {
    auto* stats = object->Get<PlayerParameters>();
    if (!stats) return;
    baseParameters = WriteRecord(*stats);
    // References are written as null. Without them, a reset leaves those fields alone.
    std::erase_if(baseParameters.Members(),
                  [](const JsonMember& field) { return field.value.IsNull(); });
}

void ItemController::ModifyBaseStats(const std::function<void(PlayerParameters&)>& change) {
    ResetItems();
    if (auto* stats = object->Get<PlayerParameters>()) change(*stats);
    InitializeBasePlayerParameters();
    ApplyItems();
}

void ItemController::ResetPlayerParameters() {
    if (!baseParameters.IsMap()) return InitializeBasePlayerParameters();
    if (auto* stats = object->Get<PlayerParameters>()) ReadRecord(*stats, baseParameters);
}

void ItemController::EquipItem(const std::shared_ptr<EquipableItem>& item) {
    std::shared_ptr<EquipableItem>& place = EquippedItems[item->itemEquipmentType];
    if (place == item) return;
    ResetItems();
    place = item;
    ApplyItems();
}

// The slot is emptied even if another item is in it.
void ItemController::UnequipItem(const std::shared_ptr<EquipableItem>& item) {
    ResetItems();
    EquippedItems.erase(item->itemEquipmentType);
    ApplyItems();
}

void ItemController::ResetItems() {
    for (auto& [slot, item] : EquippedItems) {
        if (!item) continue;
        for (const RemoveStatDelegate& undo : std::exchange(item->RemoveItemActions, {}))
            undo(*this);
    }
    for (auto& [slot, item] : EquippedItems) DestoryVisibleItems(slot);
    ResetPlayerParameters();
}

void ItemController::ApplyItems() {
    for (auto& [slot, item] : EquippedItems) item->Apply(*this);
}

void ItemController::DestoryVisibleItems(ItemEquipmentType slot) {
    for (const Ref<ItemAdapter>& adapter : std::exchange(itemAdapters[slot], {}))
        if (adapter) adapter->Remove(*this);
}

SceneObject* ItemController::GetItemTypeTransform(ItemEquipmentTransformType place) const {
    auto found = std::ranges::find(ItemTypeToTransformMap, place,
                                   &ItemTypeToTransformMapStruct::ItemEquipmentType);
    return found == ItemTypeToTransformMap.end() ? nullptr : found->objTransform.Get();
}
