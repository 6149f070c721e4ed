#include "game/services/AudioManager.h"

#include "engine/sound/AudioSource.h"

DESCRIBE(AudioManager::AudioData, void, name, clip, defaultVolume)
DESCRIBE(AudioManager, Component, effectsEnabled, disableAudio, musicData, effectData,
         MusicAudioSource, EffectAudioSource, StopMusic)

static AudioManager::AudioData Find(const std::vector<AudioManager::AudioData>& list,
                                    const std::string& name) {
    auto found = std::ranges::find(list, name, &AudioManager::AudioData::name);
    return found != list.end() ? *found : AudioManager::AudioData{"", "", 0};
}

void AudioManager::OnCreate() {
    if (Instance) return object->Destroy();
    Instance = this;
    object->KeepAcrossScenes();
}

void AudioManager::PlayMusic(const std::string& name) {
    if (disableAudio) return;
    currentMusic = Find(musicData, name);
    if (currentMusic.clip.empty()) return LogError("No audio music with name:", name);
    MusicAudioSource->volume = currentMusic.defaultVolume;
    MusicAudioSource->clip = currentMusic.clip;
    MusicAudioSource->Play();
}

void AudioManager::PlayMusic() {
    if (!disableAudio) MusicAudioSource->Play();
}

void AudioManager::StopMusic() {
    MusicAudioSource->Stop();
}

void AudioManager::SetMusicVolume(float volume) {
    MusicAudioSource->volume = volume;
}

void AudioManager::ResetToDefaultVolumeForCurrentMusic() {
    MusicAudioSource->volume = currentMusic.defaultVolume;
}

void AudioManager::PlayEffect(const std::string& name, float volume) {
    if (disableAudio) return;
    AudioData effect = Find(effectData, name);
    if (effect.clip.empty()) return LogError("No audio effect with name:", name);
    if (volume < 0) volume = effect.defaultVolume;
    EffectAudioSource->PlayOnce(effect.clip, effectsEnabled ? volume : 0);
}
