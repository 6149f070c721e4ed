// What a close-combat skill puts beside its owner: orbs, shields and fields.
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

    // For what circles around its target. It goes with the target, and its pieces hide while a
    // scene before a boss is played.
    using Pieces = std::vector<Ref<SceneObject>>;
    bool IsServing(const Pieces& pieces);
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
    float Duration = 2;  // seconds that it stays on; what the template says is the first time
    float ActivationTime = 10;  // until it goes on again

    virtual void EnablePerk() = 0;
    virtual void DisablePerk() = 0;
};
