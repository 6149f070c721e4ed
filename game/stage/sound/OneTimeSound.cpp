#include "game/stage/sound/OneTimeSound.h"

#include "engine/sound/Sound.h"
#include "game/services/MusicSettingsController.h"
#include "game/stage/StagePause.h"

DESCRIBE(OneTimeSound, Component, StopAllSingleSound_Looped, PlayCoinSound,
         DisappearanceOfTornadoes)

static constexpr std::array FightCategories{"Enemy Boss Sound", "EnemySound", "EnemyDistanceSounds",
                                            "Player Weapon Sound Effects", "PlayerSounds"};

static int currentGeneration = 1;

SoundLoop& SoundLoop::operator=(SoundLoop&& other) noexcept {
    std::swap(name, other.name);
    std::swap(generation, other.generation);
    other.Release();
    return *this;
}

void SoundLoop::Release() {
    if (*this && OneTimeSound::Instance) OneTimeSound::Instance->Release(*this);
    name.clear();
}

void OneTimeSound::OnCreate() {
    MonoAwakeSingleton::OnCreate();
    if (Instance == this) Scenes::loaded.Add(this, &OneTimeSound::LevelLoaded);
}

void OneTimeSound::OnDestroy() {
    StopAllSingleSound_Looped();
    // Nothing else will restore the volume after this pause.
    if (_isBeingPaused && MusicSettingsController::Instance) AudioControllerVolumeOn();
}

void OneTimeSound::LevelLoaded(const std::string&) {
    _playCoinSound = false;
}

SoundLoop OneTimeSound::PlaySingleSound_Looped(const std::string& audioName) {
    SoundLoop loop;
    if (!Instance) return loop;
    loop.name = audioName;
    loop.generation = currentGeneration;
    if (++Instance->singleSoundDictionary[audioName] == 1) Sound::Play(audioName);
    return loop;
}

void OneTimeSound::Release(const SoundLoop& loop) {
    auto entry = singleSoundDictionary.find(loop.name);
    if (loop.generation != currentGeneration || entry == singleSoundDictionary.end()) return;
    if (--entry->second > 0) return;
    singleSoundDictionary.erase(entry);
    Sound::Stop(loop.name);
}

void OneTimeSound::StopAllSingleSound_Looped() {
    if (singleSoundDictionary.empty()) return;
    for (const auto& [name, holders] : singleSoundDictionary) Sound::Stop(name);
    singleSoundDictionary.clear();
    ++currentGeneration;
}

void OneTimeSound::PlayCoinSound() {
    if (_playCoinSound) return;
    Sound::Play("CollectCoins");
    _playCoinSound = true;
}

void OneTimeSound::DisappearanceOfTornadoes() {
    Sound::Play("Disappearance_Of_Tornadoes");
}

// Mutes in every frame of a pause, because the settings on its screen may turn the sound back on.
void OneTimeSound::OnFrame() {
    if (!MusicSettingsController::Instance) return;
    bool wasPaused = std::exchange(_isBeingPaused, IsStagePaused());
    if (_isBeingPaused)
        AudioControllerVolumeOff();
    else if (wasPaused)
        AudioControllerVolumeOn();
}

void OneTimeSound::AudioControllerVolumeOff() {
    MusicSettingsController& settings = *MusicSettingsController::Instance;
    if (settings.musicActive) settings.SetPauseSound();
    if (!settings.soundActive) return;
    for (const char* category : FightCategories) Sound::SetCategoryVolume(category, 0);
}

void OneTimeSound::AudioControllerVolumeOn() {
    MusicSettingsController& settings = *MusicSettingsController::Instance;
    if (settings.soundActive) settings.SetSoundVolume(settings.SoundVolume);
    if (settings.musicActive) settings.SetMusicVolume(settings.MusicVolume);
}

void OneTimeSound::CacheCurrentVolume() {
    _currentMusicVolume = MusicSettingsController::Instance->MusicVolume;
    _currentEffectVolume = MusicSettingsController::Instance->SoundVolume;
}
