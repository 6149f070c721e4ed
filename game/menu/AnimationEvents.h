// Small things that clips ask of the object they move.
#pragma once

#include "engine/Component.h"

class SoundEventFunction : public Component {
public:
    void Crate_Opening_Exposion();
    void OnEventSecundaryAttackBlinkSound();
};

class DeactivateAnimationEvent : public Component {
public:
    void AnimationEvent_Deactivate();
};

class DestroyAnimationEvent : public Component {
public:
    void DestroyObject();
};

// Looks back along the world's depth, however its parent turns.
class LockRotation : public Component {
protected:
    void OnFrame() override;
};
