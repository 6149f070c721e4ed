#include "game/skills/InGamePowerupUIControl.h"

#include "engine/Describe.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/sound/Sound.h"
#include "game/stage/StagePause.h"

DESCRIBE(InGamePowerupUIControl, Component, _powerUpImage, _timerBarImage, _thisCanvasGroup,
         _animator, AnimationEvent_PlaySound)

void InGamePowerupUIControl::OnCreate() {
    if (!Instance) Instance = this;
}

void InGamePowerupUIControl::ActivateUI(const SpriteName& image) {
    _powerUpImage->sprite = image;
    UpdateTimerBarFill(1);
    _thisCanvasGroup->opacity = 1;
}

void InGamePowerupUIControl::DeactivateUI() {
    _thisCanvasGroup->opacity = 0;
    _animator->SetBool("Ending", false);
}

void InGamePowerupUIControl::EnableEndAnimation() {
    _animator->SetBool("Ending", true);
}

void InGamePowerupUIControl::UpdateTimerBarFill(float fill) {
    _timerBarImage->fill = fill;
}

void InGamePowerupUIControl::AnimationEvent_PlaySound() {
    if (!IsStagePaused()) Sound::Play("Countdown");
}
