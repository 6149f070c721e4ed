// Plates that circle their owner and block enemy projectiles.
#pragma once

#include "game/skills/perks/CloseCombatPerk.h"

class Animator;

class ShieldGuardPerk : public AlwaysActivePerk {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void DoOnTrigger(Collider*) override {}

private:
    void ShowHit(const SceneObject& shot);

    Ref<SceneObject> _shieldParent;  // moves with the owner, but doesn't turn with him
    Pieces Shields;
    std::vector<Ref<Animator>> shieldAnimators;  // one per plate
};
