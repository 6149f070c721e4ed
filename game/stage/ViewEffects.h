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
