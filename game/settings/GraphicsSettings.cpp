#include "game/settings/GraphicsSettings.h"

#include "engine/Content.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/TemplateCopier.h"
#include "game/GameSettings.h"
#include "game/settings/PostProcessSettings.h"
#include "game/stage/GameControl.h"

DESCRIBE(QualityPresetData, void, GraphicsQuality, RenderAsset, ResolutionFactor, FpsTreshold,
         FpsDropTolerance, FxEnabled)
DESCRIBE(GraphicsSettings, Component, qualityPresets)

void GraphicsSettings::CheckContent(ContentReport& report) const {
    report.Check(!qualityPresets.empty(), "there must be at least one preset");
}

const std::vector<QualityPresetData>& GraphicsSettings::Presets() {
    return Original(TemplateNamed("GraphicsSettings"))->Get<GraphicsSettings>()->qualityPresets;
}

int GraphicsSettings::ReverseIndex(int index) {
    int last = int(Presets().size()) - 1;
    return std::clamp(last - index, 0, last);
}
static const QualityPresetData& PresetInMenu(int quality) {
    return GraphicsSettings::Presets()[size_t(GraphicsSettings::ReverseIndex(quality))];
}
static int StoredPreset() {
    return GraphicsSettings::ReverseIndex(
        Preferences::GetInt("BenchmarkQuality", GraphicsSettings::ReverseIndex(0)));
}

void GraphicsSettings::SetQuality(int level) {
    level = std::clamp(level, 0, int(Presets().size()) - 1);
    const QualityPresetData& preset = Presets()[size_t(level)];
    RenderSettings::quality = preset.RenderAsset;
    RenderSettings::quality.resolution = preset.ResolutionFactor;
    GameSettings::SelectedGraphicsQuality = preset.GraphicsQuality;
    Preferences::SetInt("BenchmarkQuality", level);
}

int GraphicsSettings::Quality() {
    return std::clamp(Preferences::GetInt("Quality"), 0, int(Presets().size()));
}
int GraphicsSettings::Resolution() {
    return Preferences::GetInt("ResolutionSetting", StoredPreset());
}
int GraphicsSettings::Shadows() {
    return Preferences::GetInt("ShadowsSetting", StoredPreset());
}
bool GraphicsSettings::HasEffects() {
    return Preferences::GetInt("PostProcessActive", 1) != 0;
}

void GraphicsSettings::Apply() {
    if (!Preferences::Has("Quality")) return;
    SetQuality(ReverseIndex(IsCustom() ? StoredPreset() : Quality()));
    if (IsCustom()) {
        RenderSettings::quality = {.resolution = PresetInMenu(Resolution()).ResolutionFactor,
                                   .shadowSize = PresetInMenu(Shadows()).RenderAsset.shadowSize,
                                   .samples = 1};
        GameSettings::SelectedGraphicsQuality = GraphicsQuality::Custom;
        GameSettings::Fps = Preferences::GetInt("FpsSetting", 60);
    }
    if (GameControl::Instance) GameControl::Instance->SetFPS();
    if (auto* effects = Scenes::FindFirst<PostProcessSettings>()) effects->UpdateEffects();
}

void GraphicsSettings::Choose(int quality) {
    Preferences::SetInt("Quality", quality);
    Preferences::Remove(QualityInDoubt);
    if (!IsCustom()) Preferences::SetInt("PostProcessActive", PresetInMenu(quality).FxEnabled);
    Apply();
}
void GraphicsSettings::ChooseResolution(int quality) {
    Preferences::SetInt("ResolutionSetting", quality);
    Apply();
}
void GraphicsSettings::ChooseShadows(int quality) {
    Preferences::SetInt("ShadowsSetting", quality);
    Apply();
}
void GraphicsSettings::ChooseFps(int fps) {
    Preferences::SetInt("FpsSetting", fps);
    Apply();
}
void GraphicsSettings::ChooseEffects(bool areOn) {
    Preferences::SetInt("PostProcessActive", areOn);
    Apply();
}
