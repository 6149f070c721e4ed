#include "game/equipment/IKWeaponItemsSceneManager.h"

#include "engine/SceneObject.h"
#include "game/items/ItemAdapter.h"
#include "game/items/ItemController.h"

DESCRIBE(IKWeaponItemsSceneManager, Component, CharacterWeaponPrefab, WeaponItemPrefab)

void IKWeaponItemsSceneManager::OnFirstFrame() {
    ItemController* hero = Create(CharacterWeaponPrefab, object);
    ItemAdapter* weapon = hero ? Create(WeaponItemPrefab) : nullptr;
    if (weapon) weapon->Adapt(*hero);
}
