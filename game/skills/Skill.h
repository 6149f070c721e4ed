// Skills that a character gains during a run, and their kinds. A skill belongs to the kind it
// derives from directly, and SkillControl sorts it accordingly.
#pragma once

#include <map>
#include <memory>

#include "engine/Describe.h"
#include "engine/Object.h"
#include "game/Enumerations.h"
#include "game/backend/records/Progress.h"

class CharacterBehavior;
class Damage;
class NewBullet;
class PlayerBehavior;
class SceneObject;

// Keys of the backend's skill table; -1 for skills without a record.
struct SkillsID {
    enum : int {
        SkilNotOnGS = -1,
        BurstID = 1,
        DoubleBarrelID,
        ReturnFireID,
        RicochetID,
        DodgeID,
        FlameBulletsID,
        ToxicBulletsID,
        BouncyWallID,
        WeaponPowerID,
        BlastStepsID,
        AdrenalineID,
        LightningID,
        MaxHpID,
        LifestealID,
        CriticalHitID,
        HeadshotID,
        RateOfFireID,
        WeaponPowerJrID,
        RateOfFireJrID,
        CriticalBoostJrID,
        HealID,
        FrostID,
        FireShockwaveID,
        ToxicShockwaveID,
        FrostShockwaveID,
        ShockwaveID,
        ForceFieldID
    };
};

class Skill {
public:
    Skill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    virtual ~Skill() = default;

    int ID;
    std::string Name, Description;
    Skills SkillEnum;
    ::OneTimeSkill OneTimeSkill;

    // The skill's record in the backend's table; null when not signed in or if there is none.
    static const GamesparksData::SkillData* Record(int id);
    // One number of that record, or `fallback` if there is no record.
    static float Number(int id, float GamesparksData::SkillData::*field, float fallback);

protected:
    float Number(float GamesparksData::SkillData::*field, float fallback) const {
        return Number(ID, field, fallback);
    }
};

class WeaponSkill : public Skill {
public:
    using Skill::Skill;
    Ref<PlayerBehavior> Owner;
    float DamageReductionPercentage = 0, AttackSpeedReductionPercentage = 0;

    virtual void Shoot() = 0;
    virtual void ReduceDamageAndAttackSpeed();  // called each time the skill is taken
    virtual void SetOwner(Ref<PlayerBehavior> owner) { Owner = owner; }
};

class BulletSkill : public Skill {
public:
    using Skill::Skill;
};

class BulletType : public BulletSkill {  // what a bullet does to its target
public:
    using BulletSkill::BulletSkill;
    virtual std::shared_ptr<Damage> GetDamage() = 0;
    virtual SceneObject* GetBulletEffect() { return nullptr; }
};

class BulletBehaviour : public BulletSkill {  // how a bullet flies
public:
    using BulletSkill::BulletSkill;
    virtual void SetBehaviour(NewBullet& bullet) = 0;
};

class BoostSkill : public Skill {
public:
    using Skill::Skill;
    Ref<PlayerBehavior> Target;
    virtual void IncreaseStats() = 0;
};

class CloseCombatSkill : public Skill {
public:
    CloseCombatSkill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill,
                     CloseCombatSkillType skillType)
        : Skill(id, skillEnum, oneTimeSkill), SkillType(skillType) {}
    CloseCombatSkillType SkillType;
    Ref<SceneObject> Perk;
    Ref<PlayerBehavior> Target;
    virtual void ActivatePerk() = 0;
};

class EnemyDeathSkill : public Skill {
public:
    using Skill::Skill;
    virtual void Activate(CharacterBehavior& dying) = 0;
};

class Shockwaves : public Skill {  // go off around the owner at regular intervals
public:
    Shockwaves(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    float TickInterval, TickReset;  // seconds until the next wave, and between two
    float Radius;                   // measured on the ground
    Ref<PlayerBehavior> Owner;
    float ImproveDamagePercentage = 0;  // a fraction, from equipment

    void SetOwner(Ref<PlayerBehavior> owner) { Owner = owner; }
    virtual void Update();
    virtual void Activate();
    virtual std::shared_ptr<Damage> GetDamage() = 0;
    virtual void PlayEffect() = 0;
    virtual void PlaySound();
    virtual void AddDamage(CharacterBehavior& target, std::shared_ptr<Damage> damage);

protected:
    void ShowRing(const char* effect);
    int DamagePerTick(float percentage, int damage) const;
};

class ActivatedOnHit : public Skill {
public:
    using Skill::Skill;
    Ref<PlayerBehavior> Owner;
    virtual void Activate(Ref<CharacterBehavior> damageDealer) = 0;
};

class ActivatedOnDistance : public Skill {
public:
    using Skill::Skill;
    bool IsActivated = false;   // the partner is near
    bool IsSkillAdded = false;  // the bonus has been applied
    float DistanceForActivation = 0;
    Ref<PlayerBehavior> Owner;
    virtual void CheckDistance() = 0;
    virtual void ActivateSkill() = 0;
};

// What the game knows about a skill besides its class. A line like this in the class's source file
// registers it:
//     SKILL(BlazeSkill, Skills::FlameBullet, SkillsID::FlameBulletsID, YES, "Flame Bullets", "...")
// The arguments after the class are its value, its key in the backend's table, whether a hero can
// have it only once, and the name and description used if the table has none. Content and records
// refer to skills by the names of their values.
struct SkillKind {
    const char *name, *description;
    std::shared_ptr<Skill> (*make)(Ref<SceneObject> muzzle);

    static bool Add(Skills value, std::string_view text, SkillKind kind);
    static const std::map<Skills, SkillKind>& All();
    static const SkillKind* Of(Skills value);  // null for a value without a skill

    template <class T, class... More>
    static std::shared_ptr<Skill> Make(Ref<SceneObject> muzzle, int id, Skills value,
                                       ::OneTimeSkill once, More... more) {
        if constexpr (std::is_constructible_v<T, int, Skills, ::OneTimeSkill, Ref<SceneObject>>)
            return std::make_shared<T>(id, value, once, muzzle);
        else
            return std::make_shared<T>(id, value, once, more...);
    }
};

#define SKILL(T, value, id, once, name, description, ...)                                          \
    static const bool DESCRIBE_JOIN(isSkillAdded, __COUNTER__) = SkillKind::Add(                   \
        value, #value, {name, description, [](Ref<SceneObject> muzzle) {                           \
                            return SkillKind::Make<T>(                                             \
                                muzzle, id, value, OneTimeSkill::once __VA_OPT__(, ) __VA_ARGS__); \
                        }});
