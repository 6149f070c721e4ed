// What a close-combat skill places around its owner: orbs, shields and force fields.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class PlayerBehavior;

class CloseCombatPerk : public Component {
public:
    Ref<PlayerBehavior> Target;
    void SetTarget(Ref<PlayerBehavior> target) { Target = target; }

protected:
    virtual void DoOnTrigger(Collider* other) = 0;

    // For perks that circle their target. Hides the pieces while the target is invisible or a
    // cinematic plays. If the target is gone, removes the perk and returns false.
    using Pieces = std::vector<Ref<SceneObject>>;
    bool UpdateVisibility(const Pieces& pieces);
    void Circle(float speed);  // degrees a second
};

class DefencePerk : public CloseCombatPerk {
protected:
    static void Block(SceneObject& shot);
};

class AlwaysActivePerk : public DefencePerk {
public:
    float RotationSpeed = 120;  // degrees a second
};

class ActivatedOnTimePerk : public DefencePerk {
public:
    float Duration = 2;  // seconds that it stays on; the template's value is for the first time
    float ActivationTime = 10;  // seconds until it switches on again

    virtual void EnablePerk() = 0;
    virtual void DisablePerk() = 0;
};
