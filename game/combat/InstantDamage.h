// Damage dealt all at once.
#pragma once

#include "game/combat/Damage.h"

class NewBullet;

class InstantDamage : public Damage {
public:
    int Amount = 0;
    Ref<CharacterBehavior> Owner;  // the attacker, whose critical hit chance applies

    void Reduce(float value) override;

protected:
    InstantDamage(int amount, Ref<CharacterBehavior> owner, DamageType type);
    // A player-side character survives its first lethal hit with half of its remaining health.
    bool TryLastChance(CharacterBehavior& target);
    void Hit(CharacterBehavior& target, CharacterBehavior* textAt, Color color);
    int CriticalAmount() const;
};

class RangedDamage : public InstantDamage {
public:
    RangedDamage(int damage, Ref<CharacterBehavior> owner, Color color = {});
    bool TryDodge(CharacterBehavior& target) override;
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override;

private:
    bool TryHeadshot(CharacterBehavior& target, CharacterBehavior& textTarget, float roll);
    Color _color;
};

// Also deals a little damage to enemies nearby.
class AOERangedDamage : public InstantDamage {
public:
    AOERangedDamage(int damage, float radius, Ref<CharacterBehavior> owner);
    void SetBullet(Ref<NewBullet> bullet) { _bullet = bullet; }
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override;
    void Splash(CharacterBehavior* target);  // around the bullet if there is no target

private:
    int HitDirectly(CharacterBehavior& target,
                    CharacterBehavior* textAt);  // returns the damage dealt, but 0 for a headshot

    float _radius;
    Ref<NewBullet> _bullet;
    Vector3 lastKnownPosition;
};

class CollisionDamage : public InstantDamage {
public:
    explicit CollisionDamage(int damage) : InstantDamage(damage, nullptr, DamageType::COLLISION) {}
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override;
};

class TrapDamage : public InstantDamage {
public:
    explicit TrapDamage(int damage) : InstantDamage(damage, nullptr, DamageType::OBSTACLES) {}
    void Update(CharacterBehavior& target, CharacterBehavior* textAt) override;
};
