#include "game/combat/Weapon.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/items/ItemAdapter.h"
#include "game/items/ItemController.h"
#include "game/services/ParticleManager.h"
#include "game/skills/BulletAOE.h"
#include "game/skills/SkillControl.h"
#include "game/skills/WeaponSkills.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(Weapon, Component, BulletSpawnPosition, DamageBonus, WeaponSound, bulletPrefabOverride,
         DefaultWeapon, ShootPoint, LeftHandPosition, SkillShoot)

void Weapon::OnFirstFrame() {
    _owner = object->Get<PlayerBehavior>();
}

void Weapon::Shoot() {
    GameSettings::NumberOfMultishootBullets = 0;
    SkillShoot();
    int burst = 0;
    for (auto& skill : _owner->SkillControl->GetWeaponSkills()) {
        if (!IsExactly<BurstMode>(*skill)) continue;
        GameSettings::NumberOfMultishootBullets = ++burst;
        CallLater("SkillShoot", Parameters::MultishotDelay * float(burst));
        PlayerHasMultishot = true;
    }
    if (!Player::Instance || !Player::Instance->WeaponInHand->PlayerHasMultishot)
        Sound::Play(WeaponSound);
    else if (!std::exchange(_oneCall, true))
        StartRoutine(PlayBurst());
}

void Weapon::SkillShoot() {
    if (!Player::Instance) return;  // on leaving a shared run, the hero is destroyed first
    _owner->SkillControl->Shoot();
    bool isQuad = Player::Instance->Stats()->HasPowerup(InGamePowerup::QuadDamage);
    bool isFirst = GameSettings::NumberOfMultishootBullets == 0;
    Sound::Play(isQuad ? "Quad_Damage_Shoot" : WeaponSound, isFirst ? 1 : 0.8f);
}

Routine Weapon::PlayBurst() {
    Sound::Play(WeaponSound);
    co_await Seconds(0.1f);
    Sound::Play(WeaponSound);
    co_await Seconds(0.05f);
    _oneCall = false;
}

void Weapon::SetDefaultWeaponEnabled(bool enabled) {
    if (DefaultWeapon) DefaultWeapon->SetActive(enabled);
    if (!enabled || !DefaultWeapon) return;
    auto* adapter = DefaultWeapon->Get<ItemAdapter>();
    auto* items = object->Get<ItemController>();
    if (adapter && items) adapter->Adapt(*items);  // restores its bullets, sound and muzzle
}

// Skills fire PrefabManager's bullets; this gives them the speed of the equipped weapon's.
void Weapon::MatchBulletSpeed(NewBullet& bullet) {
    if (BulletSpeed <= 0)
        if (const NewBullet* plain = Original(PrefabManager::Instance->BulletPrefab))
            BulletSpeed = plain->Speed;
    if (bulletPrefabOverride && BulletSpeed > 0) bullet.Speed = BulletSpeed;
}

void Weapon::MatchBulletDesign(SceneObject& bullet) {
    if (!bulletPrefabOverride || bullet.Children().empty()) return;
    NewBullet* design = Create(bulletPrefabOverride);
    if (!design) return;
    if (!design->object->Children().empty()) {
        bullet.Children().front()->Destroy();
        SceneObject* model = design->object->Children().front();
        model->SetParent(&bullet, false);
        model->SetLocalPosition({});
        model->SetLocalScale(Vector3::One());
    }
    design->object->Destroy();
}

void Weapon::ShowMuzzleFlash() {
    SceneObject* flash = ParticleManager::GetParticle(MuzzleFlash).gameObj.Get();
    if (!flash) return;
    flash->DestroyAfter(2);
    flash->SetRotation(BulletSpawnPosition->Rotation());
    flash->SetPosition((ShootPoint ? ShootPoint : BulletSpawnPosition)->Position());
    if (_owner->SkillControl->DiagonalBulletCount > 0) flash->SetLocalScale(Vector3::One() * 1.4f);
}

bool Weapon::IsAreaBullet() const {
    const NewBullet* design = Original(bulletPrefabOverride);
    return design && IsExactly<BulletAOE>(*design);
}
