#include "game/services/SmallSounds.h"

#include "engine/sound/Sound.h"

DESCRIBE(ButtonClickSound, Component, OnButtonClickSound)
DESCRIBE(SoundOFF, Component)
DESCRIBE(TestAudioSourcePersistant, Component)

void ButtonClickSound::OnButtonClickSound() {
    Sound::Play("ButtonClick");
}

void SoundOFF::OnFrame() {
    Sound::SetVolume(0);
}

void SoundOFF::OnDisable() {
    Sound::SetVolume(1);
}
