// The player's choice of sound and music, in force and in the preferences.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class AudioSource;

class MusicSettingsController : public MonoAwakeSingletonDontDestroy<MusicSettingsController> {
public:
    bool soundActive = true;
    bool musicActive = true;
    float MusicVolume = 1;  // in force; only the two save operations keep them
    float SoundVolume = 1;

    void SwichMusic(bool isOn);
    void SwichSound(bool isOn);
    void ToggleMusic() { SwichMusic(!musicActive); }
    void ToggleSound() { SwichSound(!soundActive); }
    // Callers look first whether music or sound is on.
    void SetMusicVolume(float value);
    void SetSoundVolume(float value);
    void SaveMusicVolume();
    void SaveSoundVolume();
    void SetPauseSound();  // quiet music, until the volume is set again
    void LoadSounds();     // puts the settings in force again in the next frame

protected:
    void OnFirstFrame() override;

private:
    // Settings come before all that sounds or changes them in its own first frame.
    int Order() const override { return -30; }
    void ApplyMusic(float categoryVolume, float outputVolume);

    std::vector<std::string> soundCategoryStrings;
    std::vector<std::string> musicCategoryStrings;
    Ref<AudioSource> eliasAudioSource;  // where the adaptive music comes out
};
