#include "game/menu/PictureToggles.h"

#include "engine/Describe.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"

DESCRIBE(PictureToggles, Component, FramesCountButtonText, FpsToggleText, ColorAdjustments,
         LiftGammaGain, ShadowMidstone, Vignette, Bloom, Antialiasing, OnFpsButtonClick,
         OnFpsToggleButtonClick, OnColorAdjustmentsClick, OnLiftGammaGainClick,
         OnShadowMidstoneClick)
DESCRIBE_MORE(PictureToggles, OnVignetteClick, OnBloomClick, OnAntialiasingClick)

void PictureToggles::Show() {
    auto show = [](const Ref<Label>& label, bool isOn) { label->SetText(isOn ? "ON" : "OFF"); };
    show(FpsToggleText, GameSettings::FpsCounterOn);
    show(ColorAdjustments, GameSettings::isColorAdjustmentsEnabled);
    show(LiftGammaGain, GameSettings::isLiftGammaGainEnabled);
    show(ShadowMidstone, GameSettings::isShadowsMidtonesEnabled);
    show(Vignette, GameSettings::isVignetteEnabled);
    show(Bloom, GameSettings::isBloomEnabled);
    FramesCountButtonText->SetText(Text(GameSettings::Fps));
    int samples = GameSettings::AntialiasingQuality;
    Antialiasing->SetText(samples == 1 ? "OFF" : Text(samples, "X"));
}

void PictureToggles::Toggle(bool& setting) {
    setting = !setting;
    Show();
}

void PictureToggles::OnFpsButtonClick() {
    GameSettings::Fps = GameSettings::Fps == 60 ? 30 : 60;
    Show();
}
void PictureToggles::OnAntialiasingClick() {
    int& samples = GameSettings::AntialiasingQuality;
    samples = samples == 1 || samples == 2 || samples == 4 ? samples * 2 : 1;
    Show();
}
void PictureToggles::OnFpsToggleButtonClick() {
    Toggle(GameSettings::FpsCounterOn);
}
void PictureToggles::OnColorAdjustmentsClick() {
    Toggle(GameSettings::isColorAdjustmentsEnabled);
}
void PictureToggles::OnLiftGammaGainClick() {
    Toggle(GameSettings::isLiftGammaGainEnabled);
}
void PictureToggles::OnShadowMidstoneClick() {
    Toggle(GameSettings::isShadowsMidtonesEnabled);
}
void PictureToggles::OnVignetteClick() {
    Toggle(GameSettings::isVignetteEnabled);
}
void PictureToggles::OnBloomClick() {
    Toggle(GameSettings::isBloomEnabled);
}
