// No scene of the game uses this: plays one music track, and single effects, by names of its own.
#pragma once

#include "engine/Component.h"

class AudioSource;

class AudioManager : public Component {
public:
    struct AudioData {
        std::string name;
        std::string clip;  // the sound behind the name
        float defaultVolume = 1;
    };

    static inline Ref<AudioManager> Instance;
    bool effectsEnabled = true;
    bool disableAudio = false;

    void PlayMusic(const std::string& name);
    void PlayMusic();  // the same track again
    void StopMusic();
    void SetMusicVolume(float volume);
    void ResetToDefaultVolumeForCurrentMusic();
    void PlayEffect(const std::string& name, float volume = -1);  // below 0: its default volume

protected:
    void OnCreate() override;

private:
    std::vector<AudioData> musicData, effectData;
    Ref<AudioSource> MusicAudioSource, EffectAudioSource;
    AudioData currentMusic;
};
