// Puts a weapon into a hero's hands, for the gallery in which weapons are checked.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class ItemAdapter;
class ItemController;

class IKWeaponItemsSceneManager : public Component {
public:
    Template<ItemController> CharacterWeaponPrefab;
    Template<ItemAdapter> WeaponItemPrefab;

private:
    void OnFirstFrame() override;
};
