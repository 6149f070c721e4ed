// Applies the player's sound and music settings, and keeps them in the preferences.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class AudioSource;

class MusicSettingsController : public MonoAwakeSingletonDontDestroy<MusicSettingsController> {
public:
    bool soundActive = true;
    bool musicActive = true;
    float MusicVolume = 1;  // as applied now; only the two Save functions store them
    float SoundVolume = 1;

    void SwichMusic(bool isOn);
    void SwichSound(bool isOn);
    void ToggleMusic() { SwichMusic(!musicActive); }
    void ToggleSound() { SwichSound(!soundActive); }
    // Callers check first whether music or sound is on.
    void SetMusicVolume(float value);
    void SetSoundVolume(float value);
    void SaveMusicVolume();
    void SaveSoundVolume();
    void SetPauseSound();  // lowers the music until its volume is set again
    void LoadSounds();     // applies the settings again in the next frame

protected:
    void OnFirstFrame() override;

private:
    // Runs before anything that plays sounds or changes the settings in its own first frame.
    int Order() const override { return -30; }
    void ApplyMusic(float categoryVolume, float outputVolume);

    std::vector<std::string> soundCategoryStrings;
    std::vector<std::string> musicCategoryStrings;
    Ref<AudioSource> eliasAudioSource;  // the output of the adaptive music
};
