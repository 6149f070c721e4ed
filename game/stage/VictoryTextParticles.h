// Spreads sparkles over the whole title of the victory screen.
#pragma once

#include "engine/Component.h"

class ParticleEffect;

class VictoryTextParticles : public Component {
protected:
    void OnEnable() override;

private:
    Ref<SceneObject> _LowerLeft, _UpperRight;  // corners of the title
    Ref<ParticleEffect> _ParticleSystem;
};
