// Small helpers for visual effects.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class ParticleEffectSticker : public Component {  // moves along with the land in the plane mode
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
