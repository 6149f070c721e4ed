#include "game/stage/ViewEffects.h"

#include "engine/SceneObject.h"
#include "engine/rendering/Drawable.h"
#include "game/stage/ScrollingLand.h"

DESCRIBE(ParticleEffectSticker, Component)
DESCRIBE(Chapter2DeathEffectControl, Component, _DeathEffectPosition, _DeathEffectPrefab,
         AnimationEvent_DeathEffect)

void ParticleEffectSticker::OnFirstFrame() {
    if (ScrollingLand::Present) ScrollingLand::Present->AttachToLand(*object);
}

void Chapter2DeathEffectControl::AnimationEvent_DeathEffect() {
    if (SceneObject* effect = Create(_DeathEffectPrefab, _DeathEffectPosition->Position()))
        effect->DestroyAfter(1);
}
