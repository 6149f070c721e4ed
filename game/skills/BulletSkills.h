// What the hero's bullets do to whom they hit, and how they fly on.
#pragma once

#include "game/skills/Skill.h"

class BasicSkill : public BulletType {  // the plain hit, without which no shot hurts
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
    float _slowAmmount;  // part of their speed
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

class HolyTouchSkill : public BulletBehaviour {  // two more shots, ahead and back
public:
    using BulletBehaviour::BulletBehaviour;
    void SetBehaviour(NewBullet& bullet) override;
};

class ChilingBlastSkill : public EnemyDeathSkill {  // who dies freezes those around
public:
    using EnemyDeathSkill::EnemyDeathSkill;
    void Activate(CharacterBehavior& dying) override;
};
