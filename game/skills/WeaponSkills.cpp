#include "game/skills/WeaponSkills.h"

#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Walls.h"
#include "game/combat/Weapon.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/skills/NewBullet.h"
#include "game/skills/SkillControl.h"
#include "game/skills/StatBoosts.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(BasicShoot, WeaponSkill)
DESCRIBE(DoubleBarrel, WeaponSkill)
DESCRIBE(BurstMode, WeaponSkill)
DESCRIBE(SprayAndPray, WeaponSkill)
DESCRIBE(SideBullet, WeaponSkill)
DESCRIBE(RearBullet, WeaponSkill)
DESCRIBE(RateOfFire, BoostSkill)
DESCRIBE(WeaponPower, BoostSkill)

SKILL(BurstMode, Skills::BurstMode, SkillsID::BurstID, YES, "Burst Mode",
      "Your weapon shoots more bullets")
SKILL(DoubleBarrel, Skills::DoubleBarrel, SkillsID::DoubleBarrelID, YES, "Double Barrel",
      "Your weapon shoots 2 bullets at once")
SKILL(SprayAndPray, Skills::SprayAndPray, SkillsID::SkilNotOnGS, NO, "Spray and Pray",
      "Your weapon shoots diagonal bullets left and right")
SKILL(WeaponPower, Skills::WeaponPowerMajor, SkillsID::WeaponPowerID, NO, "Weapon Power",
      "Your weapon is now stronger")
SKILL(RateOfFire, Skills::RateOfFireMajor, SkillsID::RateOfFireID, NO, "Rate of Fire",
      "Your weapon shoots faster")

using GamesparksData::SkillData;

static constexpr Vector3 Upwards{0, 1, 0};

// Weapon power makes shots larger, quad damage even more so; burst mode makes them smaller.
static float GetBulletScale(const PlayerBehavior& owner) {
    float size = 1;
    bool hasBurst = false;
    for (auto& skill : owner.SkillControl->GetAllSkills()) {
        if (IsExactly<BurstMode>(*skill)) hasBurst = true;
        if (IsExactly<WeaponPower>(*skill)) size += 0.1f;
        if (IsExactly<MinorAttackBoost>(*skill)) size += 0.05f;
    }
    bool isQuad = owner.Stats()->HasPowerup(InGamePowerup::QuadDamage);
    return std::min(size, 1.4f) * (hasBurst ? 0.85f : 1) * (isQuad ? 1.4f : 1);
}

static NewBullet* Fire(PlayerBehavior& owner, const Template<NewBullet>& bulletTemplate,
                       Vector3 position, Vector3 direction, float size = 1) {
    NewBullet* bullet = Create(bulletTemplate, position, Quaternion::Look(direction));
    if (!bullet) return nullptr;
    if (owner.object->Get<FakePlayer>())
        bullet->object->tag = "FakeBullet";  // visible, but harmless
    bullet->SetOwner(&owner);
    // Touching a wall puts the muzzle inside it, and from there a bullet wouldn't bounce.
    Vector3 middle = owner.object->Position().Flat() + Vector3{0, position.y, 0};
    if (bullet->BounceEnabled && Physics::Raycast(middle, (position - middle).Normalized(),
                                                  Distance(middle, position), AllWalls))
        bullet->object->SetPosition(middle);
    Weapon* weapon = owner.WeaponInHand.Get();
    if (weapon && bulletTemplate != weapon->bulletPrefabOverride)
        weapon->MatchBulletDesign(*bullet->object);
    bullet->ScaleModel(size * GetBulletScale(owner));
    return bullet;
}

// Only the middle bullet of a burst's first volley may deal area damage.
Template<NewBullet> BasicShoot::ChooseBullet(int index) const {
    const Weapon* weapon = Owner->WeaponInHand.Get();
    if (!weapon || !weapon->bulletPrefabOverride) return PrefabManager::Instance->BulletPrefab;
    bool isFirst = index == 0 && GameSettings::NumberOfMultishootBullets == 0;
    return !isFirst && weapon->IsAreaBullet() ? PrefabManager::Instance->BulletWithoutAOE
                                              : weapon->bulletPrefabOverride;
}

void BasicShoot::Shoot() {
    Weapon* weapon = Owner->WeaponInHand.Get();
    if (!_bulletSpawnPosition || !PrefabManager::Instance) return;
    if (!weapon)
        LogError(
            "Custom Error: Player who has the BasicShoot skill doesnt have a weapon script "
            "attached");
    SceneObject& muzzle = *_bulletSpawnPosition;
    for (int i = 0; i <= Owner->SkillControl->FrontBulletCount; ++i) {
        float offset = i == 0  ? 0
                       : i % 2 ? -Parameters::FrontBulletOffset
                               : Parameters::FrontBulletOffset;
        NewBullet* bullet = Fire(*Owner, ChooseBullet(i),
                                 muzzle.Position() + muzzle.Right() * offset, muzzle.Forward());
        if (!bullet) return;
        // Drawn further apart than they really are, or two bullets would look like one.
        float middle =
            Owner->SkillControl->FrontBulletCount == 1 ? -Parameters::FrontBulletOffset / 2 : 0;
        bullet->ShiftModel((offset - middle) * 0.6f);
        if (weapon) weapon->MatchBulletSpeed(*bullet);
    }
}

DoubleBarrel::DoubleBarrel(int id, Skills skillType, ::OneTimeSkill oneTimeSkill)
    : WeaponSkill(id, skillType, oneTimeSkill) {
    DamageReductionPercentage = Number(&SkillData::BaseDamageReduction, 25);
    AttackSpeedReductionPercentage = Number(&SkillData::AttackSpeedPercentage, 0);
}

void DoubleBarrel::SetOwner(Ref<PlayerBehavior> owner) {
    Owner = owner;
    int& count = owner->SkillControl->FrontBulletCount;
    count = std::min(count + 1, std::max(count, 2));
}

BurstMode::BurstMode(int id, Skills skillType, ::OneTimeSkill oneTimeSkill)
    : WeaponSkill(id, skillType, oneTimeSkill) {
    DamageReductionPercentage = Number(&SkillData::BaseDamageReduction, 10);
    AttackSpeedReductionPercentage = Number(&SkillData::BaseAttackSpeedReduction, 15);
}

void SprayAndPray::SetOwner(Ref<PlayerBehavior> owner) {
    Owner = owner;
    ++owner->SkillControl->DiagonalBulletCount;
    if (_bulletPrefab || !PrefabManager::Instance || !owner->WeaponInHand) return;
    bool isArea = owner->WeaponInHand->IsAreaBullet();
    _bulletPrefab =
        isArea ? PrefabManager::Instance->BulletWithoutAOE : PrefabManager::Instance->BulletPrefab;
}

void SprayAndPray::Shoot() {
    int pairs = Owner->SkillControl->DiagonalBulletCount;
    if (!_bulletSpawnPosition || !_bulletPrefab || pairs < 1) return;
    SceneObject& muzzle = *_bulletSpawnPosition;
    for (int i = 0; i <= 2 * pairs; ++i) {
        if (i == pairs) continue;  // BasicShoot fires straight ahead
        float angle = 45.0f * float(i - pairs) / float(pairs);
        Vector3 direction = Quaternion::AroundAxis(Upwards, angle) * muzzle.Forward();
        NewBullet* bullet = Fire(*Owner, _bulletPrefab, muzzle.Position(), direction, 0.8f);
        if (!bullet) return;
        Owner->WeaponInHand->MatchBulletSpeed(*bullet);
    }
}

static void RaiseTo3(int& count) {
    count = std::min(count + 1, std::max(count, 3));
}

void SideBullet::SetOwner(Ref<PlayerBehavior> owner) {
    Owner = owner;
    RaiseTo3(owner->SkillControl->SideBulletCount);
}

void SideBullet::Shoot() {
    if (!_bulletSpawnPosition || !PrefabManager::Instance) return;
    SceneObject& muzzle = *_bulletSpawnPosition;
    Vector3 left = Quaternion::AroundAxis(Upwards, 90) * -muzzle.Forward();
    for (int i = 0; i < Owner->SkillControl->SideBulletCount; ++i) {
        Vector3 spacing{0, 0, i == 0 ? 0 : Parameters::FrontBulletOffset};
        for (float side : {1.0f, -1.0f}) {
            Vector3 position = muzzle.Position() + muzzle.Forward() * (_offset * side) + spacing;
            Fire(*Owner, PrefabManager::Instance->BulletPrefab, position, left * side);
        }
    }
}

void RearBullet::SetOwner(Ref<PlayerBehavior> owner) {
    Owner = owner;
    RaiseTo3(owner->SkillControl->RearBulletCount);
}

void RearBullet::Shoot() {
    if (!_bulletSpawnPosition || !PrefabManager::Instance) return;
    SceneObject& muzzle = *_bulletSpawnPosition;
    for (int i = 0; i < Owner->SkillControl->RearBulletCount; ++i) {
        Vector3 position =
            muzzle.Position() + Vector3{i == 0 ? 0 : Parameters::FrontBulletOffset, 0, 0};
        Fire(*Owner, PrefabManager::Instance->BulletPrefab, position, muzzle.Forward());
    }
}

RateOfFire::RateOfFire(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BoostSkill(id, skillEnum, oneTimeSkill),
      _attackSpeedPercentage(Number(&SkillData::AttackSpeedPercentage, 25)) {}

void RateOfFire::IncreaseStats() {
    Target->Stats()->GainAttackSpeed(_attackSpeedPercentage / 100);
    Target->UpdateAttackSpeed();
}

WeaponPower::WeaponPower(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : BoostSkill(id, skillEnum, oneTimeSkill),
      _damageIncreasePercentage(Number(&SkillData::DamageIncreasePercentage, 30)) {}

float WeaponPower::ReturnDamageIcrease() const {
    return _damageIncreasePercentage * float(Target->CharacterParameters->BaseDamage) / 100;
}

void WeaponPower::IncreaseStats() {
    Target->Stats()->GainDamage(TruncateToInt(ReturnDamageIcrease()));
}
