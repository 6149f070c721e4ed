#include "game/settings/VideoSettings.h"

#include "engine/canvas/DropDown.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/services/LocalizationController.h"
#include "game/settings/GraphicsSettings.h"

DESCRIBE(VideoSettings, Component, objectsToEnable, qualitySettingsDropdown, resolutionDropdown,
         shadowsDropdown, fpsText, FXText, QualityChange, ResolutionChange, ShadowsChange,
         OnFpsButtonClick, OnFXButtonClick)
DESCRIBE(QualitySettingsControl, Component, _buttonText, OnSelectedValueChanged, SetButtonText)

void VideoSettings::OnEnable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this, &VideoSettings::Show);
}
void VideoSettings::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(this, &VideoSettings::Show);
}

void VideoSettings::Show() {
    bool isCustom = GraphicsSettings::IsCustom();
    for (const auto& part : objectsToEnable)
        if (part) part->SetActive(isCustom);
    qualitySettingsDropdown->SetValue(GraphicsSettings::Quality());
    if (!isCustom) return;
    resolutionDropdown->SetValue(GraphicsSettings::Resolution());
    shadowsDropdown->SetValue(GraphicsSettings::Shadows());
    fpsText->SetText(Text(GameSettings::Fps));
    FXText->SetText(LocalizationController::GetSingleText(
        GraphicsSettings::HasEffects() ? "Settings_On" : "Settings_Off"));
}

void VideoSettings::QualityChange(int quality) {
    if (quality != GraphicsSettings::Quality()) GraphicsSettings::Choose(quality);
    Show();
}
void VideoSettings::ResolutionChange(int quality) {
    if (quality != GraphicsSettings::Resolution()) GraphicsSettings::ChooseResolution(quality);
}
void VideoSettings::ShadowsChange(int quality) {
    if (quality != GraphicsSettings::Shadows()) GraphicsSettings::ChooseShadows(quality);
}
void VideoSettings::OnFpsButtonClick() {
    GraphicsSettings::ChooseFps(GameSettings::Fps == 60 ? 30 : 60);
    Show();
}
void VideoSettings::OnFXButtonClick() {
    GraphicsSettings::ChooseEffects(!GraphicsSettings::HasEffects());
    Show();
}

void QualitySettingsControl::OnSelectedValueChanged() {
    int next = GraphicsSettings::Quality() + 1;
    GraphicsSettings::Choose(next < int(GraphicsSettings::Presets().size()) ? next : 0);
    SetButtonText();
}

void QualitySettingsControl::SetButtonText() {
    static const char* const names[] = {"ULTRA", "HIGH", "MEDIUM", "LOW", "VERYLOW", "CUSTOM"};
    _buttonText->SetText(LocalizationController::GetSingleText(std::string("Settings_Video_") +
                                                               names[GraphicsSettings::Quality()]));
}
