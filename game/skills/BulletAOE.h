// No scene of the game uses this: an explosive bullet, which damages all enemies around the first
// target that it hits.
#pragma once

#include "game/skills/NewBullet.h"

class MiddlePart : public Component {};  // where the explosion appears on a big enemy

class BulletAOE : public NewBullet {
public:
    void AOEEffect(SceneObject* at);  // null: at the bullet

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
    bool _aoeDamageAdd = false;  // dealt, or lost by a ricochet
};
