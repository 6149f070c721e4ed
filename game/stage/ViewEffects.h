// Small things that move or shine by themselves.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class ParticleEffectSticker : public Component {  // goes with the ground of the plane mode
protected:
    void OnFirstFrame() override;
};

class Chapter2DeathEffectControl : public Component {
public:
    void AnimationEvent_DeathEffect();

private:
    Ref<SceneObject> _DeathEffectPosition;
    Template<> _DeathEffectPrefab;
};

class FlashControll : public Component {  // an animation writes how much its figure glows
public:
    float FlashLerp = 0;

protected:
    void OnFrame() override;
};

class FIreFixedRotation : public Component {  // flames point upwards, whatever carries them
protected:
    void OnFrame() override;
};

class RayRotation : public Component {
protected:
    void OnFrame() override;

private:
    float _rotationSpeed = 30;
};
