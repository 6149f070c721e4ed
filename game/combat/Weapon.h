// The weapon of a player-side character. Turns one shot into the bullets of the character's skills,
// and holds what the equipped weapon changes.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/Template.h"

class ItemAdapter;
class NewBullet;
class PlayerBehavior;

class Weapon : public Component {
public:
    Ref<SceneObject> BulletSpawnPosition;
    int DamageBonus = 0;
    bool PlayerHasMultishot = false;  // has fired a burst
    std::string WeaponSound;
    std::string MuzzleFlash = "DefaultShoot";
    Template<NewBullet> bulletPrefabOverride;  // the equipped weapon's own bullet
    Ref<SceneObject> DefaultWeapon;
    Ref<ItemAdapter> WeaponAdapter;     // of the model in use
    Ref<SceneObject> ShootPoint;        // the equipped weapon's muzzle
    Ref<SceneObject> LeftHandPosition;  // the equipped weapon's grip
    float BulletSpeed = 0;              // 0 until it is known

    void Shoot();
    void SkillShoot();
    void SetDefaultWeaponEnabled(bool enabled);
    void MatchBulletSpeed(NewBullet& bullet);
    void MatchBulletDesign(SceneObject& bullet);
    bool IsAreaBullet() const;
    void ShowMuzzleFlash();

protected:
    void OnFirstFrame() override;

private:
    Routine PlayBurst();

    Ref<PlayerBehavior> _owner;
    bool _oneCall = false;  // the burst's sound is playing
};
