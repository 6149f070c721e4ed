// The damage queue of one character. Damage is reduced by resistances and merged on arrival, then
// updated in every unpaused frame.
#pragma once

#include <typeinfo>

#include "engine/Component.h"
#include "game/combat/Damage.h"

class DamageControl : public Component {
public:
    Ref<CharacterBehavior> Owner;

    // Returns whether the damage hits: it is lost while the stage is paused or the hero is down,
    // and may be dodged. The owner's on-hit skills respond to the dealer, if there is one.
    virtual bool AddDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer);
    void ClearAllDamages();  // and ends lasting effects
    template <class Kind>
    bool ContainsDamage() const {  // of exactly that class
        return Find(typeid(Kind)) != nullptr;
    }
    template <class Kind>
    void RemoveDamage() {
        std::erase_if(_damagesTaken, [](auto& damage) { return typeid(*damage) == typeid(Kind); });
    }
    void FlashHealthEffect();
    void SetBehaviorToShowDamgeTo(Ref<CharacterBehavior> behavior) {
        _showDamageTextAtThisBehavior = behavior;
    }
    void DealDamage(int health, bool isTick);  // called by the other player's client

protected:
    void OnCreate() override;
    void OnFrame() override;
    void ShowHit();

private:
    int Order() const override { return -10; }  // hits are resolved before their character acts
    Damage* Find(const std::type_info& kind) const;
    bool TryMerge(const Damage& damage);

    std::vector<std::shared_ptr<Damage>> _damagesTaken;
    Ref<CharacterBehavior> _showDamageTextAtThisBehavior;
};

// On one part of a large body: passes hits on to the body's own queue, but shows them itself.
class ProxyDamageControl : public DamageControl {
public:
    bool AddDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer) override;
    void SetMainDamageControl(Ref<DamageControl> damageControl) {
        _mainDamageControl = damageControl;
    }

private:
    Ref<DamageControl> _mainDamageControl;
};
