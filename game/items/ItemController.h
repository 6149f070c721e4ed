// The six items that a character wears. Each change undoes everything, back to the values that the
// character has without items, and then applies all of them anew, slot after slot.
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
    std::vector<ItemTypeToTransformMapStruct> ItemTypeToTransformMap;  // where models go
    std::map<ItemEquipmentType, std::shared_ptr<EquipableItem>> EquippedItems;
    std::map<ItemEquipmentType, std::vector<Ref<ItemAdapter>>> itemAdapters;  // of shown models
    Ref<class CoopStatsController> CoopStatsController;

    virtual void EquipItem(const std::shared_ptr<EquipableItem>& item);
    virtual void UnequipItem(const std::shared_ptr<EquipableItem>& item);

    SceneObject* GetItemTypeTransform(ItemEquipmentTransformType place) const;
    void InitializeBasePlayerParameters();  // the present values are those without items
    // For what raises the character itself, such as talents.
    void ChangeWithoutItems(const std::function<void(PlayerParameters&)>& change);
    void DestoryVisibleItems(ItemEquipmentType slot);

    // The character's component of that kind, made if it has none.
    template <class T>
    T& Special() {
        T* special = object->Get<T>();
        return special ? *special : *object->Add<T>();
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
