#include "game/services/SoundSwich.h"

#include "engine/StartOver.h"
#include "game/services/MusicSettingsController.h"
#include "game/services/OneTimeSound.h"

DESCRIBE(SoundSwich, Component, onObject, offObject)
STARTS_OVER(SoundSwich, active)

void SoundSwich::OnFirstFrame() {
    MusicSettingsController& settings = *MusicSettingsController::Instance;
    active = settings.soundActive || settings.musicActive;
    Show();
}

void SoundSwich::Show() {
    onObject->SetActive(active);
    offObject->SetActive(!active);
}

void SoundSwich::OnPointerClick(const PointerEvent&) {
    active = !active;
    Show();
    MusicSettingsController::Instance->SwichMusic(active);
    MusicSettingsController::Instance->SwichSound(active);
    if (!OneTimeSound::Instance) return;
    if (active)
        OneTimeSound::Instance->AudioControllerVolumeOff();  // until the stage runs on
    else
        OneTimeSound::Instance->AudioControllerVolumeOn();
}
