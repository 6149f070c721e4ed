// The player's controls for the graphics quality.
#pragma once

#include "engine/Component.h"

class DropDown;
class Label;

// In the menu: selects a preset, or each setting separately.
class VideoSettings : public Component {
public:
    void QualityChange(int quality);
    void ResolutionChange(int quality);
    void ShadowsChange(int quality);
    void OnFpsButtonClick();
    void OnFXButtonClick();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override { Show(); }

private:
    void Show();

    std::vector<Ref<SceneObject>> objectsToEnable;  // for the custom setting
    Ref<DropDown> qualitySettingsDropdown, resolutionDropdown, shadowsDropdown;
    Ref<Label> fpsText, FXText;
};

// In a stage, where players notice that their device is too slow: each tap selects the next preset.
class QualitySettingsControl : public Component {
public:
    void OnSelectedValueChanged();
    void SetButtonText();

protected:
    void OnEnable() override { SetButtonText(); }

private:
    Ref<Label> _buttonText;
};
