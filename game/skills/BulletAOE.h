// No scene of the game uses this: the bullet of weapons whose shots burst, which hurts whoever
// stands around the first thing that it hits.
#pragma once

#include "game/skills/NewBullet.h"

class MiddlePart : public Component {};  // where a big enemy shows the burst

class BulletAOE : public NewBullet {
public:
    void AOEEffect(SceneObject* at);  // none: at the bullet

protected:
    void InitializeDamageList() override;
    void PerformBounceIfNeeded() override;
    void UpdateDamageOnBulletBounce() override;
    void UpdateDamageOnRicochet() override;
    void DoOnTrigger(Collider& other) override;
    void DoOnCollision(const Contact& contact) override;

private:
    void Burst();

    float _damageRadius = 1.5f;
    bool _alreadyDealAOEDamageOnTrigger = false;
    bool _aoeDamageAdd = false;  // dealt, or lost by a leap
};
