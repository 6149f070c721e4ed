// Base of all projectiles of enemies, bosses and traps. It knows its owner and its damage; derived
// classes move it.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class CharacterBehavior;

class Projectile : public Component {
public:
    bool ExplosionHappend = false;

    virtual void SetOwner(Ref<CharacterBehavior> owner);  // also copies the owner's current damage
    Ref<CharacterBehavior> GetOwner() const { return Owner; }
    int GetDamage() const { return Damage; }
    void SetDamage(int damage) { Damage = damage; }
    void ExplosionEffectForBullet();  // only once
    // Called when a shield or force field stops it. Overrides may report the loss to an owner that
    // keeps count.
    virtual void OnBlocked();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

    Ref<CharacterBehavior> Owner;
    int Damage = 0;
    std::string _projectileExplosionEffectName;
};
