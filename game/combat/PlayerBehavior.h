// Base of every player-side character: the hero, partners, and what the modes put in their place.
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
    bool LastChance = false;           // the one rescue from a deadly hit has been used
    bool ChargeSpecialAttack = false;  // moves, and so charges its secondary attack

    // Whoever changes a player-side AttackSpeed calls this afterwards.
    virtual void UpdateAttackSpeed() {}
    PlayerParameters* Stats() const;  // every player-side character carries them

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void StealLife(EnemyBehavior* enemy);

    double _shownStealingAt = -1;
};
