// The damage waiting for one character: reduced by its resistances and merged when it arrives,
// resolved a step every running frame.
#pragma once

#include <typeinfo>

#include "engine/Component.h"
#include "game/combat/Damage.h"

class DamageControl : public Component {
public:
    Ref<CharacterBehavior> Owner;

    // Says whether it hits: it is lost while the stage is paused or the hero lies on the ground,
    // and may be dodged. The dealer, if there is one, meets the owner's answers to a hit.
    virtual bool AddDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer);
    void ClearAllDamages();  // ends what lasts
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
    void DealDamage(int health, bool isTick);  // told by the other player's client

protected:
    void OnCreate() override;
    void OnFrame() override;
    void ShowHit();

private:
    int Order() const override { return -10; }  // hits are resolved before their character acts
    Damage* Find(const std::type_info& kind) const;
    bool IsMerged(const Damage& damage);

    std::vector<std::shared_ptr<Damage>> _damagesTaken;
    Ref<CharacterBehavior> _showDamageTextAtThisBehavior;
};

// On a part of a big body: passes its hits on to the body's own queue, and shows them itself.
class ProxyDamageControl : public DamageControl {
public:
    bool AddDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer) override;
    void SetMainDamageControl(Ref<DamageControl> damageControl) {
        _mainDamageControl = damageControl;
    }

private:
    Ref<DamageControl> _mainDamageControl;
};
