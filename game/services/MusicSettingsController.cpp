#include "game/services/MusicSettingsController.h"

#include "engine/Preferences.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/MusicPlayer.h"
#include "engine/sound/Sound.h"
#include "game/services/Utility.h"

DESCRIBE(MusicSettingsController, Component, soundCategoryStrings, musicCategoryStrings, SwichMusic,
         SwichSound, ToggleMusic, ToggleSound, SetMusicVolume, SetSoundVolume, SaveMusicVolume,
         SaveSoundVolume, LoadSounds)

static constexpr float OutputVolumeFactor = 0.55f;  // keeps adaptive music quieter than the sounds
static constexpr float PauseVolumeFactor = 0.3f;

void MusicSettingsController::OnFirstFrame() {
    if (auto* player = Scenes::FindFirst<MusicPlayer>())
        eliasAudioSource = player->object->Get<AudioSource>();
    soundActive = Preferences::GetInt("Sound", 1) != 0;
    musicActive = Preferences::GetInt("Music", 1) != 0;
    MusicVolume = Preferences::GetFloat("MusicVolume", 1);
    SoundVolume = Preferences::GetFloat("SoundVolume", 1);
    SwichMusic(musicActive);
    SwichSound(soundActive);
}

void MusicSettingsController::ApplyMusic(float categoryVolume, float outputVolume) {
    for (const std::string& category : musicCategoryStrings)
        Sound::SetCategoryVolume(category, categoryVolume);
    if (eliasAudioSource) eliasAudioSource->volume = outputVolume;
}

void MusicSettingsController::SwichMusic(bool isOn) {
    musicActive = isOn;
    float volume = isOn ? MusicVolume : 0;
    ApplyMusic(volume, OutputVolumeFactor * volume);
    Preferences::SetInt("Music", isOn);
}

void MusicSettingsController::SwichSound(bool isOn) {
    soundActive = isOn;
    for (const std::string& category : soundCategoryStrings)
        Sound::SetCategoryVolume(category, isOn ? SoundVolume : 0);
    Preferences::SetInt("Sound", isOn);
}

void MusicSettingsController::SetMusicVolume(float value) {
    if (!musicCategoryStrings.empty()) ApplyMusic(value, OutputVolumeFactor * value);
    MusicVolume = value;
}

void MusicSettingsController::SetSoundVolume(float value) {
    for (const std::string& category : soundCategoryStrings)
        Sound::SetCategoryVolume(category, value);
    SoundVolume = value;
}

void MusicSettingsController::SaveMusicVolume() {
    Preferences::SetFloat("MusicVolume", MusicVolume);
}

void MusicSettingsController::SaveSoundVolume() {
    Preferences::SetFloat("SoundVolume", SoundVolume);
}

void MusicSettingsController::SetPauseSound() {
    if (!musicCategoryStrings.empty())
        ApplyMusic(PauseVolumeFactor * MusicVolume, PauseVolumeFactor * MusicVolume);
}

void MusicSettingsController::LoadSounds() {
    Utility::Delay(
        [this] {
            SwichMusic(musicActive);
            SwichSound(soundActive);
        },
        0, this);
}
