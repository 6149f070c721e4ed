// Skills that decide how many bullets a volley has and where they fly, and the two weapon boosts.
#pragma once

#include "engine/Template.h"
#include "game/skills/Skill.h"

class Weapon;

// One or more bullets straight ahead, side by side.
class BasicShoot : public WeaponSkill {
public:
    BasicShoot(int id, Skills skillType, ::OneTimeSkill oneTimeSkill,
               Ref<SceneObject> bulletSpawnPosition)
        : WeaponSkill(id, skillType, oneTimeSkill), _bulletSpawnPosition(bulletSpawnPosition) {}
    void Shoot() override;

private:
    Template<NewBullet> ChooseBullet(int index) const;
    Ref<SceneObject> _bulletSpawnPosition;
};

class DoubleBarrel : public WeaponSkill {
public:
    DoubleBarrel(int id, Skills skillType, ::OneTimeSkill oneTimeSkill);
    void Shoot() override {}  // BasicShoot fires the extra bullet
    void SetOwner(Ref<PlayerBehavior> owner) override;
};

class BurstMode : public WeaponSkill {
public:
    BurstMode(int id, Skills skillType, ::OneTimeSkill oneTimeSkill);
    void Shoot() override {}  // the weapon itself repeats the volley
};

class SprayAndPray : public WeaponSkill {  // bullets that fan out to both sides
public:
    SprayAndPray(int id, Skills skillType, ::OneTimeSkill oneTimeSkill,
                 Ref<SceneObject> bulletSpawnPosition)
        : WeaponSkill(id, skillType, oneTimeSkill), _bulletSpawnPosition(bulletSpawnPosition) {}
    void Shoot() override;
    void SetOwner(Ref<PlayerBehavior> owner) override;

private:
    Ref<SceneObject> _bulletSpawnPosition;
    Template<NewBullet> _bulletPrefab;  // chosen when the skill is first taken
};

class SideBullet : public WeaponSkill {
public:
    SideBullet(int id, Skills skillType, ::OneTimeSkill oneTimeSkill,
               Ref<SceneObject> bulletSpawnPosition, float offset)
        : WeaponSkill(id, skillType, oneTimeSkill),
          _bulletSpawnPosition(bulletSpawnPosition),
          _offset(offset) {}
    void Shoot() override;
    void SetOwner(Ref<PlayerBehavior> owner) override;

private:
    Ref<SceneObject> _bulletSpawnPosition;
    float _offset;
};

class RearBullet : public WeaponSkill {
public:
    RearBullet(int id, Skills skillType, ::OneTimeSkill oneTimeSkill,
               Ref<SceneObject> bulletSpawnPosition)
        : WeaponSkill(id, skillType, oneTimeSkill), _bulletSpawnPosition(bulletSpawnPosition) {}
    void Shoot() override;
    void SetOwner(Ref<PlayerBehavior> owner) override;

private:
    Ref<SceneObject> _bulletSpawnPosition;
};

class RateOfFire : public BoostSkill {
public:
    RateOfFire(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void IncreaseStats() override;

private:
    float _attackSpeedPercentage;
};

class WeaponPower : public BoostSkill {
public:
    WeaponPower(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void IncreaseStats() override;
    float ReturnDamageIcrease() const;  // the damage that it would add

private:
    float _damageIncreasePercentage;
};
