// Shows the latest timed power-up, and how long it will last.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

class Animator;
class CanvasGroup;
class Image;

class InGamePowerupUIControl : public Component {
public:
    static inline Ref<InGamePowerupUIControl> Instance;

    void ActivateUI(const SpriteName& image);
    void DeactivateUI();
    void EnableEndAnimation();  // counts down the last seconds
    void UpdateTimerBarFill(float fill);

protected:
    void OnCreate() override;

private:
    void AnimationEvent_PlaySound();

    Ref<Image> _powerUpImage, _timerBarImage;
    Ref<CanvasGroup> _thisCanvasGroup;
    Ref<Animator> _animator;
};
