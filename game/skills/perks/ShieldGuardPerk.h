// Plates that circle around their owner and stop what enemies shoot.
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

    Ref<SceneObject> _shieldParent;  // goes with the owner but does not turn with him
    Pieces Shields;
    std::vector<Ref<Animator>> shieldAnimators;  // one for each piece, above whose feet it stands
};
