// Area effects of the hero's skills: bolts, cold, blasts, and rings of holy touches.
#pragma once

#include "game/combat/Damage.h"

class EnemyBehavior;
class NewBullet;

class AoEDamage : public Damage {
public:
    float Radius;
    int Amount;
    void Reduce(float value) override;

protected:
    AoEDamage(int amount, float radius) : Radius(radius), Amount(amount) {}
    // Returns the enemies within the radius, except the one at its centre.
    std::vector<EnemyBehavior*> EnemiesAround(const CharacterBehavior& center) const;
};

class BoltDamage : public AoEDamage {
public:
    BoltDamage(int damage, float radius) : AoEDamage(damage, radius) {
        Type = DamageType::LIGHTNING;
    }
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override;
};

class ChilingBlastDamage : public AoEDamage {
public:
    explicit ChilingBlastDamage(float radius) : AoEDamage(0, radius) { Type = DamageType::ICE; }
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override;
};

class DeathBombDamage : public AoEDamage {
public:
    DeathBombDamage(int damage, float radius) : AoEDamage(damage, radius) {}
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override;
};

class DirectionalDamage : public Damage {
public:
    void Reduce(float) override { IsReduced = true; }
    virtual void Update(NewBullet&) {}  // may launch projectiles along the bullet's line

protected:
    static void Launch(Vector3 from, Vector3 direction);
};

class HolyTouchDamage : public DirectionalDamage {
public:
    void Update(CharacterBehavior&, CharacterBehavior*) override { Executed = true; }
    void Update(NewBullet& bullet) override;
};

class DeathNovaDamage : public DirectionalDamage {
public:
    explicit DeathNovaDamage(int numberOfDirections) : _numberOfDirections(numberOfDirections) {}
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override;
    using DirectionalDamage::Update;

private:
    int _numberOfDirections;
};
