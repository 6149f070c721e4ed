// The other human player's puppet on this client. It does what that player's client tells: where it
// stands, what it has left of its health, and each single shot.
#pragma once

#include "engine/Math.h"
#include "game/combat/PlayerBehavior.h"

class Animator;
class SpecialAttacks;

class FakePlayer : public PlayerBehavior {
public:
    bool FakePlayerDied = false;  // until its player is revived
    Ref<class Animator> Animator;
    Ref<SpecialAttacks> SpecialAttack;

    void Move() override {}  // its view moves it
    void Attack() override;
    // Shows the hit. Its health is its player's business, unless it stands in for an absent one.
    void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                      bool ignoreCollisionResistance) override;
    // One shot. The values are the seconds since it was fired and, if told, the muzzle's angles.
    void CalcualteDelay(const Values& calculateData);
    void SetWeaponName(const std::string& name);  // the sound of its shots

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool IsStandIn() const;  // for a player who is away: enemies fight it like a hero
    void DieAsStandIn();
    void ChargeByWalking();

    Vector3 _prevPos;
};
