#include "game/stage/sound/SoundSwich.h"

#include "engine/StartOver.h"
#include "game/services/MusicSettingsController.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(SoundSwich, Component, onObject, offObject)
STARTS_OVER(SoundSwich, active)

void SoundSwich::OnFrame() {
    if (const auto* settings = MusicSettingsController::Instance.Get())
        active = settings->soundActive || settings->musicActive;
    onObject->SetActive(active);
    offObject->SetActive(!active);
}

void SoundSwich::OnPointerClick(const PointerEvent&) {
    active = !active;
    MusicSettingsController::Instance->SwichMusic(active);
    MusicSettingsController::Instance->SwichSound(active);
    if (!OneTimeSound::Instance) return;
    if (active)
        OneTimeSound::Instance->AudioControllerVolumeOff();  // still quiet until the stage resumes
    else
        OneTimeSound::Instance->AudioControllerVolumeOn();
}
