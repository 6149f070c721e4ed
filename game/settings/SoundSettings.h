// The player's switches and sliders: music and sounds in the menu, the joystick in a stage.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

class CanvasGroup;
class Image;
class Label;
class Slider;

// A slider that is greyed out while its switch is off.
class SettingsSlider : public Component {
public:
    Ref<Slider> slider;

    void Activate() { SetLook(true); }
    void Deactivate() { SetLook(false); }

protected:
    void OnCreate() override;

private:
    int Order() const override {
        return -10;
    }  // early, so that others can set it in their OnCreate
    void SetLook(bool isActive);

    Ref<Image> background, fillImage, handleImage;
    SpriteName activeBackground, inactiveBackground, activefillImage, inactivefillImage,
        activehandleImage, inactivehandleImage;
};

class MusicSettings : public Component {
public:
    void ToggleMusic();
    void ToggleSound();
    void MusicVolumeSlider(float volume);  // only while music is on
    void SoundVolumeSlider(float volume);
    void SaveMusicVolume();
    void SaveSoundVolume();
    void InitValuesMusic();
    void InitValuesSound();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;

private:
    void OnLanguageChanged();

    Ref<Label> _musicText, _soundText;
    Ref<Image> _musicOnImage, _musicOffImage, _soundOnImage, _soundOffImage;
    Ref<SettingsSlider> musicSlider, soundSlider;
};

// A popup over the pause screen that shows or hides the joystick, and sets its opacity.
class PauseSettingsPopup : public Component {
public:
    void ShowPauseSettingsPopup();  // or closes it if open
    void ClosePauseSettingsPopup() { SetShown(false); }
    void ToggleJoystick();
    void InitializeScreen();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void SetShown(bool isShown);
    void SetJoystick(bool isOn);
    void SetJoystickOpacity(float opacity);

    Ref<CanvasGroup> _pauseSettingsPopup, _pauseScreenElements;
    Ref<CanvasGroup> _joystickHUDCanvasGroup, _joystickImageCanvasGroup;  // the second is a preview
    Ref<SettingsSlider> _joystickSlider;
    Ref<Label> _joystickText;
    Ref<Image> _joystickOnImage, _joystickOffImage;
    bool _popupIsOn = false, _joystickIsOn = true;
    bool _playerPrefsSaved = true;
};
