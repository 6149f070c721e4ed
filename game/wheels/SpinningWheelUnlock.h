// On the home page's button of the lucky wheel: a new player finds it covered, with the time that
// is left, until the first midnight where he is.
#pragma once

#include "engine/Component.h"

class Animator;
class Label;

class SpinningWheelUnlock : public Component {
public:
    static inline bool IsUnlocked = false;

    static std::string GetRemainingTime();
    void DisableFlash();

protected:
    void OnFirstFrame() override;

private:
    Routine CountDown();
    Routine FlashOnce();

    Ref<Label> _timerText;
    Ref<SceneObject> _disabledButton;  // lies over the button
    Ref<Animator> _animator;
    Ref<SceneObject> _flash;
};
