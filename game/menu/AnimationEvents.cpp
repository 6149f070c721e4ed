#include "game/menu/AnimationEvents.h"

#include "engine/Describe.h"
#include "engine/sound/Sound.h"

DESCRIBE(SoundEventFunction, Component, Crate_Opening_Exposion, OnEventSecundaryAttackBlinkSound)

void SoundEventFunction::Crate_Opening_Exposion() {
    Sound::Play("Crate_Opening_Explosion");
}
void SoundEventFunction::OnEventSecundaryAttackBlinkSound() {
    Sound::Play("SecundaryAttackBlinking");
}
