// No scene of the game uses these: a click sound, a mute, and a sound source that outlives its
// scene.
#include "engine/sound/Sound.h"
#include "game/services/MonoAwakeSingleton.h"

class ButtonClickSound : public Component {
public:
    void OnButtonClickSound();
};

// Mutes the game while it is active.
class SoundOFF : public Component {
protected:
    void OnFrame() override;
    void OnDisable() override;
};

// Keeps its object, and the sound source on it, across scenes.
class TestAudioSourcePersistant : public MonoAwakeSingletonDontDestroy<TestAudioSourcePersistant> {
};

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
