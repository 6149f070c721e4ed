// The other human player's puppet on this client. That player's client controls its position, its
// health and every shot.
#pragma once

#include "engine/Math.h"
#include "game/combat/PlayerBehavior.h"

class Animator;
class SpecialAttacks;

class FakePlayer : public PlayerBehavior {
public:
    bool FakePlayerDied = false;  // until the player is revived
    Ref<class Animator> Animator;
    Ref<SpecialAttacks> SpecialAttack;

    void Move() override {}  // PoseMirror moves it
    void Attack() override;
    // Shows the hit. The player's own client handles the health, unless the puppet stands in for an
    // absent player.
    void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                      bool ignoreCollisionResistance) override;
    // Fires one shot. The values are the seconds since it was fired and, optionally, the muzzle's
    // angles.
    void CalcualteDelay(const Values& calculateData);
    void SetWeaponName(const std::string& name);  // the sound of its shots

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool IsStandIn() const;  // for an absent player: enemies fight it like a hero
    void DieAsStandIn();
    void ChargeByWalking();

    Vector3 _prevPos;
};
