#include "engine/sound/AudioSource.h"

DESCRIBE(AudioSource, Component, clip, volume, Play, Stop)

void AudioSource::Play() {
    Stop();
    playing = Sound::Play(clip, volume);
}

void AudioSource::Stop() {
    playing.Stop();
}

void AudioSource::PlayOnce(const std::string& name, float relativeVolume) {
    Sound::Play(name, volume * relativeVolume);
}

void AudioSource::OnLateFrame() {
    playing.SetVolume(volume);
}

void AudioSource::OnDisable() {
    Stop();
}
