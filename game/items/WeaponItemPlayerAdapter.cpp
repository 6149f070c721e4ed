#include "game/items/WeaponItemPlayerAdapter.h"

#include <algorithm>

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/combat/Indicator.h"
#include "game/combat/Weapon.h"
#include "game/items/ItemController.h"
#include "game/services/ParticleManager.h"
#include "game/skills/NewBullet.h"
#include "game/stage/DialogData.h"

DESCRIBE(VisibleItemPlayerAdapter, Component, itemEqType)
DESCRIBE(CharacterToIKPointStruct, void, CharacterName, IKPoint)
DESCRIBE(CharacterWeaponScale, void, CharacterName, Scale)
DESCRIBE(WeaponItemPlayerAdapter, VisibleItemPlayerAdapter, bulletToFire, WeaponShootSound,
         MuzzleFlash, _shootPoint, LeftHandIKPoints, _characterWeaponScales)

void VisibleItemPlayerAdapter::Adapt(ItemController& itemController) {
    object->SetParent(itemController.GetItemTypeTransform(itemEqType), false);
    object->SetLocalPosition({});
    object->SetLocalRotation({});
    object->SetLocalScale(Vector3::One());
}

void VisibleItemPlayerAdapter::Remove(ItemController&) {
    object->Destroy();
}

void WeaponItemPlayerAdapter::Adapt(ItemController& itemController) {
    VisibleItemPlayerAdapter::Adapt(itemController);
    auto* weapon = itemController.object->Get<Weapon>();
    if (!weapon) return;
    if (weapon->DefaultWeapon != object) weapon->SetDefaultWeaponEnabled(false);
    weapon->bulletPrefabOverride = bulletToFire;
    weapon->WeaponSound = WeaponShootSound;
    weapon->MuzzleFlash = MuzzleFlash;
    weapon->WeaponAdapter = this;
    weapon->ShootPoint = _shootPoint;
    if (auto* character = itemController.object->Get<CharacterInfoHolder>())
        FitTo(character->DialogInfo.CharacterName, *weapon);
    const NewBullet* bullet = Original(bulletToFire);
    weapon->BulletSpeed = bullet ? bullet->Speed : 0;
}

void WeaponItemPlayerAdapter::Remove(ItemController& itemController) {
    auto* weapon = itemController.object->Get<Weapon>();
    if (weapon && weapon->WeaponAdapter == this) weapon->SetDefaultWeaponEnabled(true);
    VisibleItemPlayerAdapter::Remove(itemController);
}

void WeaponItemPlayerAdapter::CheckContent(ContentReport& report) const {
    ParticleManager::CheckName(MuzzleFlash, report);
}

void WeaponItemPlayerAdapter::FitTo(const std::string& characterName, Weapon& weapon) {
    weapon.LeftHandPosition = GetLeftHandIKPoint(characterName);
    if (auto* hand = weapon.object->GetInChildren<IKControl>()) hand->Refresh();
    auto scale = std::ranges::find(_characterWeaponScales, characterName,
                                   &CharacterWeaponScale::CharacterName);
    if (scale != _characterWeaponScales.end()) object->SetLocalScale(scale->Scale);
}

SceneObject* WeaponItemPlayerAdapter::GetLeftHandIKPoint(const std::string& characterName) const {
    auto point = std::ranges::find(LeftHandIKPoints, characterName,
                                   &CharacterToIKPointStruct::CharacterName);
    return point == LeftHandIKPoints.end() ? nullptr : point->IKPoint.Get();
}
