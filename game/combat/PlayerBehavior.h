// Base of every player-side character: the hero, partners, and their stand-ins in some modes.
#pragma once

#include "game/combat/CharacterBehavior.h"

class EnemyBehavior;
class PlayerParameters;

class PlayerBehavior : public CharacterBehavior {
public:
    Ref<class SkillControl> SkillControl;
    Ref<class PlayerObservable> PlayerObservable;
    Ref<class Weapon> WeaponInHand;
    bool InvincibilityStarActivated = false;
    bool LastChance = false;           // the one rescue from a lethal hit has been used
    bool ChargeSpecialAttack = false;  // is moving, which charges the secondary attack

    // Call this after changing a player-side AttackSpeed.
    virtual void UpdateAttackSpeed() {}
    PlayerParameters* Stats() const;  // every player-side character has them

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void StealLife(EnemyBehavior* enemy);

    double _lastStealTextTime = -1;
};
