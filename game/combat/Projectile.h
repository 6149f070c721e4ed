// Base of everything that enemies, bosses and traps throw. It knows its thrower and its damage;
// derived classes move it.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class CharacterBehavior;

class Projectile : public Component {
public:
    bool ExplosionHappend = false;

    virtual void SetOwner(Ref<CharacterBehavior> owner);  // with the damage that it has now
    Ref<CharacterBehavior> GetOwner() const { return Owner; }
    int GetDamage() const { return Damage; }
    void SetDamage(int damage) { Damage = damage; }
    void ExplosionEffectForBullet();  // once
    // A shield or a force field has stopped it. Shots that somebody counts tell him here too.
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
