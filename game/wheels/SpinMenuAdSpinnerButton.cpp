#include "game/wheels/SpinMenuAdSpinnerButton.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/canvas/CanvasGroup.h"

DESCRIBE(SpinMenuAdSpinnerButton, Component, SpinWheel, BlurImage, FullCirlces, LerpTime,
         StartSpinn)

// Runs again after each spin of the big wheel, which hides the button.
void SpinMenuAdSpinnerButton::OnEnable() {
    BlurImage->opacity = 0;
    CallLater("StartSpinn", 4, 7);
}

void SpinMenuAdSpinnerButton::StartSpinn() {
    spin.Start(0, -360.0f * float(FullCirlces), LerpTime);
}

void SpinMenuAdSpinnerButton::OnFrame() {
    if (!spin.IsRunning()) return;
    spin.Advance(UnscaledFrameTime());
    WheelSpin::Turn(*SpinWheel, spin.Angle());
    BlurImage->opacity =
        std::min(1.0f, spin.Progress() <= 0.5f ? 4 * spin.Progress() : 2 * (1 - spin.Progress()));
}
