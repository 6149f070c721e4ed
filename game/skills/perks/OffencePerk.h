// Orbs that circle their owner and damage the enemies they touch. The elements differ in their
// lasting effect.
#pragma once

#include <memory>

#include "engine/Math.h"
#include "game/skills/perks/CloseCombatPerk.h"

class Damage;
class DamageControl;

class OffencePerk : public CloseCombatPerk {
public:
    float RotationSpeed = 160;  // degrees a second
    Pieces Orbs;
    Color DamageColor;                  // of the damage number
    float ImproveDamagePercentage = 0;  // a fraction, from equipment

    virtual std::shared_ptr<Damage> GetDamage() const = 0;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override { DoOnTrigger(other); }
    void DoOnTrigger(Collider* other) override;
    int PerTick(int damage, float defaultPercentage = 15) const;

private:
    void Hurt(DamageControl& enemy) const;
};

class FirePerk : public OffencePerk {
public:
    FirePerk() { DamageColor = {1, 0.44f, 0, 1}; }
    std::shared_ptr<Damage> GetDamage() const override;
};

class IcePerk : public OffencePerk {
public:
    IcePerk() { DamageColor = {0, 1, 1, 1}; }
    std::shared_ptr<Damage> GetDamage() const override;
};

class PoisonPerk : public OffencePerk {
public:
    PoisonPerk() { DamageColor = {0.48f, 0.14f, 0.83f, 1}; }
    int DamageImprovement = 0;  // extra damage per tick
    std::shared_ptr<Damage> GetDamage() const override;
};
