// Developer switches for frame rate and post-processing. They affect scenes loaded afterwards.
#pragma once

#include "engine/Component.h"

class Label;

class PictureToggles : public Component {
public:
    void OnFpsButtonClick();
    void OnFpsToggleButtonClick();
    void OnColorAdjustmentsClick();
    void OnLiftGammaGainClick();
    void OnShadowMidstoneClick();
    void OnVignetteClick();
    void OnBloomClick();
    void OnAntialiasingClick();

protected:
    void OnFirstFrame() override { Show(); }

private:
    void Show();
    void Toggle(bool& setting);

    Ref<Label> FramesCountButtonText, FpsToggleText, ColorAdjustments, LiftGammaGain,
        ShadowMidstone, Vignette, Bloom, Antialiasing;
};
