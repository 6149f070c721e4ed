// Skills that give the hero a perk, an object that stays with him.
#pragma once

#include "game/skills/Skill.h"

class ShieldGuardSkill : public CloseCombatSkill {
public:
    using CloseCombatSkill::CloseCombatSkill;
    void ActivatePerk() override;
};

class InvincibilityStarSkill : public CloseCombatSkill {
public:
    using CloseCombatSkill::CloseCombatSkill;
    void ActivatePerk() override;
};

class FireCircleSkill : public CloseCombatSkill {
public:
    using CloseCombatSkill::CloseCombatSkill;
    void ActivatePerk() override;
};

class IceCircleSkill : public CloseCombatSkill {
public:
    using CloseCombatSkill::CloseCombatSkill;
    void ActivatePerk() override;
};

class PoisonCircleSkill : public CloseCombatSkill {
public:
    using CloseCombatSkill::CloseCombatSkill;
    void ActivatePerk() override;
};

class BlastStepsSkill : public CloseCombatSkill {
public:
    using CloseCombatSkill::CloseCombatSkill;
    void ActivatePerk() override;
    void ImproveLifetime(float fraction);  // by a fraction of the table's value; for new mines

    // From equipment.
    float RadiusImprovement = 0;
    float LifetimeImprovement = 0;  // seconds, like the next one
    float IntervalImprovement = 0;
};

// The skills below are in no pool, so players can't get them yet.
class BoltCircleSkill : public CloseCombatSkill {
public:
    using CloseCombatSkill::CloseCombatSkill;
    void ActivatePerk() override;
};

class FireSwordSkill : public CloseCombatSkill {
public:
    using CloseCombatSkill::CloseCombatSkill;
    void ActivatePerk() override;
};

class IceSwordSkill : public CloseCombatSkill {
public:
    using CloseCombatSkill::CloseCombatSkill;
    void ActivatePerk() override;
};

class PoisonSwordSkill : public CloseCombatSkill {
public:
    using CloseCombatSkill::CloseCombatSkill;
    void ActivatePerk() override;
};

class BoltSwordSkill : public CloseCombatSkill {
public:
    using CloseCombatSkill::CloseCombatSkill;
    void ActivatePerk() override;
};

class DeathBombSkill : public EnemyDeathSkill {
public:
    using EnemyDeathSkill::EnemyDeathSkill;
    void Activate(CharacterBehavior& dying) override;
};

class DeathNovaSkill : public EnemyDeathSkill {
public:
    using EnemyDeathSkill::EnemyDeathSkill;
    void Activate(CharacterBehavior& dying) override;
};
