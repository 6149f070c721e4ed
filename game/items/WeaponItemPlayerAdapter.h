// Attach the models of equipped items to the wearer. A weapon also decides what is shot.
#pragma once

#include <string>
#include <vector>

#include "engine/Template.h"
#include "game/Enumerations.h"
#include "game/items/ItemAdapter.h"

class NewBullet;
class Weapon;

class VisibleItemPlayerAdapter : public ItemAdapter {
public:
    ItemEquipmentTransformType itemEqType{};

    void Adapt(ItemController& itemController) override;
    void Remove(ItemController& itemController) override;
};

struct CharacterToIKPointStruct {
    std::string CharacterName;
    Ref<SceneObject> IKPoint;
};

struct CharacterWeaponScale {
    std::string CharacterName;
    Vector3 Scale{1, 1, 1};
};

class WeaponItemPlayerAdapter : public VisibleItemPlayerAdapter {
public:
    Template<NewBullet> bulletToFire;  // empty for the character's default bullet
    std::string WeaponShootSound;
    std::string MuzzleFlash = "Shoot";  // name of an effect
    Ref<SceneObject> _shootPoint;
    std::vector<CharacterToIKPointStruct> LeftHandIKPoints;
    std::vector<CharacterWeaponScale> _characterWeaponScales;

    void Adapt(ItemController& itemController) override;
    void Remove(ItemController& itemController) override;  // brings back the default weapon
    SceneObject* GetLeftHandIKPoint(const std::string& characterName) const;

private:
    void CheckContent(ContentReport& report) const override;
    void FitTo(const std::string& characterName, Weapon& weapon);
};
