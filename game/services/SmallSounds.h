// Components that do one small thing about sound.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class ButtonClickSound : public Component {
public:
    void OnButtonClickSound();
};

// All is silent while it exists.
class SoundOFF : public Component {
protected:
    void OnFrame() override;
    void OnDisable() override;
};

// Keeps its object, and the sound source on it, across scenes.
class TestAudioSourcePersistant : public MonoAwakeSingletonDontDestroy<TestAudioSourcePersistant> {
};
