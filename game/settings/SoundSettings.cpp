#include "game/settings/SoundSettings.h"

#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Joystick.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "game/services/LocalizationController.h"
#include "game/services/MusicSettingsController.h"
#include "game/services/ScreenControl.h"

DESCRIBE(SettingsSlider, Component, slider, background, fillImage, handleImage, activeBackground,
         inactiveBackground, activefillImage, inactivefillImage, activehandleImage,
         inactivehandleImage, Activate, Deactivate)
DESCRIBE(MusicSettings, Component, _musicText, _soundText, _musicOnImage, _musicOffImage,
         _soundOnImage, _soundOffImage, musicSlider, soundSlider, ToggleMusic, ToggleSound,
         MusicVolumeSlider, SoundVolumeSlider, SaveMusicVolume, SaveSoundVolume, InitValuesMusic,
         InitValuesSound)
DESCRIBE(PauseSettingsPopup, Component, _pauseSettingsPopup, _pauseScreenElements,
         _joystickImageCanvasGroup, _joystickSlider, _joystickText, _joystickOnImage,
         _joystickOffImage, ShowPauseSettingsPopup, ClosePauseSettingsPopup, ToggleJoystick,
         InitializeScreen)

static const std::string& OnOffText(bool isOn) {
    return LocalizationController::GetSingleText(isOn ? "Settings_Music_ON" : "Settings_Music_OFF");
}

static void ShowSwitch(bool isOn, Image* onImage, Image* offImage, SettingsSlider* slider) {
    if (onImage) onImage->object->SetActive(isOn);
    if (offImage) offImage->object->SetActive(!isOn);
    if (slider) isOn ? slider->Activate() : slider->Deactivate();
}

void SettingsSlider::OnCreate() {
    slider = object->Get<Slider>();
}

void SettingsSlider::SetLook(bool isActive) {
    if (slider) slider->isInteractable = isActive;
    if (background) background->sprite = isActive ? activeBackground : inactiveBackground;
    if (fillImage) fillImage->sprite = isActive ? activefillImage : inactivefillImage;
    if (handleImage) handleImage->sprite = isActive ? activehandleImage : inactivehandleImage;
}

void MusicSettings::OnCreate() {
    musicSlider->slider->SetValue(Preferences::GetFloat("MusicVolume", 1));
    soundSlider->slider->SetValue(Preferences::GetFloat("SoundVolume", 1));
    OnLanguageChanged();
}

void MusicSettings::OnEnable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this,
                                                            &MusicSettings::OnLanguageChanged);
}
void MusicSettings::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(this,
                                                               &MusicSettings::OnLanguageChanged);
}

void MusicSettings::OnFirstFrame() {
    if (auto* controller = MusicSettingsController::Instance.Get()) controller->LoadSounds();
    OnLanguageChanged();
}

void MusicSettings::OnLanguageChanged() {
    InitValuesMusic();
    InitValuesSound();
}

void MusicSettings::InitValuesMusic() {
    auto* controller = MusicSettingsController::Instance.Get();
    if (!controller) return;
    _musicText->SetText(OnOffText(controller->musicActive));
    ShowSwitch(controller->musicActive, _musicOnImage.Get(), _musicOffImage.Get(),
               musicSlider.Get());
}

void MusicSettings::InitValuesSound() {
    auto* controller = MusicSettingsController::Instance.Get();
    if (!controller) return;
    _soundText->SetText(OnOffText(controller->soundActive));
    ShowSwitch(controller->soundActive, _soundOnImage.Get(), _soundOffImage.Get(),
               soundSlider.Get());
}

void MusicSettings::ToggleMusic() {
    if (auto* controller = MusicSettingsController::Instance.Get()) controller->ToggleMusic();
    InitValuesMusic();
}

void MusicSettings::ToggleSound() {
    if (auto* controller = MusicSettingsController::Instance.Get()) controller->ToggleSound();
    InitValuesSound();
}

void MusicSettings::MusicVolumeSlider(float volume) {
    auto* controller = MusicSettingsController::Instance.Get();
    if (!controller || !controller->musicActive) return;
    controller->SetMusicVolume(volume);
    controller->SaveMusicVolume();
}

void MusicSettings::SoundVolumeSlider(float volume) {
    auto* controller = MusicSettingsController::Instance.Get();
    if (!controller || !controller->soundActive) return;
    controller->SetSoundVolume(volume);
    controller->SaveSoundVolume();
}

void MusicSettings::SaveMusicVolume() {
    if (auto* controller = MusicSettingsController::Instance.Get()) controller->SaveMusicVolume();
}
void MusicSettings::SaveSoundVolume() {
    if (auto* controller = MusicSettingsController::Instance.Get()) controller->SaveSoundVolume();
}

void PauseSettingsPopup::OnFirstFrame() {
    if (Joystick* stick = Scenes::FindFirst<Joystick>(true))
        _joystickHUDCanvasGroup = stick->object->Get<CanvasGroup>();
    if (Preferences::Has("JoystickSliderValue")) {
        float opacity = Preferences::GetFloat("JoystickSliderValue");
        _joystickSlider->slider->SetValue(opacity);
        SetJoystickOpacity(opacity);
    }
    if (Preferences::Has("JoystickIsOn")) {
        SetJoystick(Preferences::GetText("JoystickIsOn") == "True");
        if (!_joystickIsOn) SetJoystickOpacity(0);
    }
    InitializeScreen();
}

void PauseSettingsPopup::InitializeScreen() {
    if (_joystickText) _joystickText->SetText(OnOffText(_joystickIsOn));
}

void PauseSettingsPopup::SetJoystick(bool isOn) {
    _joystickIsOn = isOn;
    ShowSwitch(isOn, _joystickOnImage.Get(), _joystickOffImage.Get(), _joystickSlider.Get());
}

void PauseSettingsPopup::SetJoystickOpacity(float opacity) {
    if (_joystickHUDCanvasGroup) _joystickHUDCanvasGroup->opacity = opacity;
    if (_joystickImageCanvasGroup) _joystickImageCanvasGroup->opacity = opacity;
}

void PauseSettingsPopup::OnFrame() {
    // With a partner, the fight goes on, and a level-up can replace the pause screen.
    const auto* pauseScreen = object->GetInParents<CustomScreen>();
    if (_popupIsOn && pauseScreen && pauseScreen->CanvasGroup->opacity == 0)
        ClosePauseSettingsPopup();
    if (_pauseSettingsPopup->opacity == 1 && _joystickIsOn) {
        SetJoystickOpacity(_joystickSlider->slider->Value());
        _playerPrefsSaved = false;
    }
    if (_pauseSettingsPopup->opacity != 0 || _playerPrefsSaved) return;
    Preferences::SetFloat("JoystickSliderValue", _joystickSlider->slider->Value());
    Preferences::SetText("JoystickIsOn", _joystickIsOn ? "True" : "False");
    _playerPrefsSaved = true;
}

void PauseSettingsPopup::ShowPauseSettingsPopup() {
    SetShown(!_popupIsOn);
}

void PauseSettingsPopup::SetShown(bool isShown) {
    _popupIsOn = isShown;
    _pauseSettingsPopup->SetShown(isShown);
    if (_pauseScreenElements) _pauseScreenElements->SetShown(!isShown);
}

void PauseSettingsPopup::ToggleJoystick() {
    SetJoystick(!_joystickIsOn);
    SetJoystickOpacity(_joystickIsOn);
    InitializeScreen();
    Preferences::SetText("JoystickIsOn", _joystickIsOn ? "True" : "False");
}
