#include "game/menu/AnimationEvents.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"

DESCRIBE(SoundEventFunction, Component, Crate_Opening_Exposion, OnEventSecundaryAttackBlinkSound)
DESCRIBE(DeactivateAnimationEvent, Component, AnimationEvent_Deactivate)
DESCRIBE(DestroyAnimationEvent, Component, DestroyObject)
DESCRIBE(LockRotation, Component)

void SoundEventFunction::Crate_Opening_Exposion() {
    Sound::Play("Crate_Opening_Explosion");
}
void SoundEventFunction::OnEventSecundaryAttackBlinkSound() {
    Sound::Play("SecundaryAttackBlinking");
}

void DeactivateAnimationEvent::AnimationEvent_Deactivate() {
    object->SetActive(false);
}

void DestroyAnimationEvent::DestroyObject() {
    object->Destroy();
}

void LockRotation::OnFrame() {
    object->SetRotation(Quaternion::Look(-Vector3::Forward()));
}
