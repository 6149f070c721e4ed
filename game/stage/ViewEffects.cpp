#include "game/stage/ViewEffects.h"

#include "engine/SceneObject.h"
#include "engine/picture/Drawn.h"
#include "game/stage/RollingLand.h"

DESCRIBE(ParticleEffectSticker, Component)
DESCRIBE(Chapter2DeathEffectControl, Component, _DeathEffectPosition, _DeathEffectPrefab,
         AnimationEvent_DeathEffect)
DESCRIBE(FlashControll, Component, FlashLerp)
DESCRIBE(FIreFixedRotation, Component)
DESCRIBE(RayRotation, Component, _rotationSpeed)

void ParticleEffectSticker::OnFirstFrame() {
    if (RollingLand::Present) RollingLand::Present->LeaveOnLand(*object);
}

void Chapter2DeathEffectControl::AnimationEvent_DeathEffect() {
    if (SceneObject* effect = Create(_DeathEffectPrefab, _DeathEffectPosition->Position()))
        effect->DestroyAfter(1);
}

void FlashControll::OnFrame() {
    if (Drawn* drawn = object->Get<Drawn>()) drawn->material.glow = FlashLerp;
}

void FIreFixedRotation::OnFrame() {
    object->SetRotation(Quaternion::Look(Vector3::Up(), -Vector3::Forward()));
}

void RayRotation::OnFrame() {
    object->SetLocalRotation(object->LocalRotation() *
                             Quaternion::Euler(0, 0, _rotationSpeed * FrameTime()));
}
