// Where the player chooses how finely the picture is drawn.
#pragma once

#include "engine/Component.h"

class DropDown;
class Label;

// In the menu: a preset, or each part by itself.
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

    std::vector<Ref<SceneObject>> objectsToEnable;  // for the player's own choice
    Ref<DropDown> qualitySettingsDropdown, resolutionDropdown, shadowsDropdown;
    Ref<Label> fpsText, FXText;
};

// In a stage, where one notices that the machine is too slow: each tap takes the next preset.
class QualitySettingsControl : public Component {
public:
    void OnSelectedValueChanged();
    void SetButtonText();

protected:
    void OnEnable() override { SetButtonText(); }

private:
    Ref<Label> _buttonText;
};
