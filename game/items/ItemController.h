// The six items that a character wears. Each change resets the character to its values without
// items, then applies all items again, slot by slot.
#pragma once

#include <functional>
#include <map>

#include "engine/Component.h"
#include "engine/Json.h"
#include "game/items/Item.h"

class CoopStatsController;
class ItemAdapter;
class PlayerParameters;

struct ItemTypeToTransformMapStruct {
    ItemEquipmentTransformType ItemEquipmentType{};
    Ref<SceneObject> objTransform;
};

class ItemController : public Component {
public:
    std::vector<ItemTypeToTransformMapStruct> ItemTypeToTransformMap;  // where models are attached
    std::map<ItemEquipmentType, std::shared_ptr<EquipableItem>> EquippedItems;
    std::map<ItemEquipmentType, std::vector<Ref<ItemAdapter>>> itemAdapters;  // of the models shown
    Ref<class CoopStatsController> CoopStatsController;

    virtual void EquipItem(const std::shared_ptr<EquipableItem>& item);
    virtual void UnequipItem(const std::shared_ptr<EquipableItem>& item);

    SceneObject* GetItemTypeTransform(ItemEquipmentTransformType place) const;
    void InitializeBasePlayerParameters();  // takes the current values as those without items
    // For changes to the character itself, such as talents.
    void ModifyBaseStats(const std::function<void(PlayerParameters&)>& change);
    void DestoryVisibleItems(ItemEquipmentType slot);

    // Returns the character's component of that type, and adds it if it is missing.
    template <class T>
    T& GetOrAdd() {
        T* found = object->Get<T>();
        return found ? *found : *object->Add<T>();
    }

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

    void ResetItems();
    void ApplyItems();

private:
    int Order() const override { return 10; }  // after talents and modificators
    void ResetPlayerParameters();

    Json baseParameters;
};
