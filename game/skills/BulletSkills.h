// Skills that change what the hero's bullets do to enemies, and how they fly.
#pragma once

#include "game/skills/Skill.h"

class BasicSkill : public BulletType {  // the plain hit, without which shots do no direct damage
public:
    using BulletType::BulletType;
    std::shared_ptr<Damage> GetDamage() override;
};

class BlazeSkill : public BulletType {
public:
    BlazeSkill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    std::shared_ptr<Damage> GetDamage() override;
    SceneObject* GetBulletEffect() override;
    int DamagePerTick = 0;
    int DamageImprovement = 0;  // from equipment

private:
    float _tickInterval, _duration;
};

class PoisonSkill : public BulletType {
public:
    using BulletType::BulletType;
    std::shared_ptr<Damage> GetDamage() override;
    SceneObject* GetBulletEffect() override;
    int DamageImprovement = 0;
    int DamagePerTick = 0;
    float Interval = 0, Duration = 0;  // seconds
};

class SlowSkill : public BulletType {
public:
    SlowSkill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    std::shared_ptr<Damage> GetDamage() override;
    SceneObject* GetBulletEffect() override;

private:
    float _slowAmmount;  // the fraction of speed that enemies lose
    float _duration;
};

class FreezeSkill : public BulletType {
public:
    using BulletType::BulletType;
    std::shared_ptr<Damage> GetDamage() override;
};

class BoltSkill : public BulletType {
public:
    using BulletType::BulletType;
    std::shared_ptr<Damage> GetDamage() override;
};

class RicochetSkill : public BulletBehaviour {
public:
    using BulletBehaviour::BulletBehaviour;
    void SetBehaviour(NewBullet& bullet) override;
};

class BouncyWallSkill : public BulletBehaviour {
public:
    using BulletBehaviour::BulletBehaviour;
    void SetBehaviour(NewBullet& bullet) override;
};

class PiercingShotSkill : public BulletBehaviour {
public:
    using BulletBehaviour::BulletBehaviour;
    void SetBehaviour(NewBullet& bullet) override;
};

class HolyTouchSkill : public BulletBehaviour {  // fires two more shots, forwards and backwards
public:
    using BulletBehaviour::BulletBehaviour;
    void SetBehaviour(NewBullet& bullet) override;
};

class ChilingBlastSkill : public EnemyDeathSkill {  // dying enemies freeze those around them
public:
    using EnemyDeathSkill::EnemyDeathSkill;
    void Activate(CharacterBehavior& dying) override;
};
