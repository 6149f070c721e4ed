// Locks the lucky wheel's button on the home page for a new player until the first local midnight,
// and shows the time left.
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
    void OnEnable() override;

private:
    Routine CountDown();
    Routine FlashOnce();

    Ref<Label> _timerText;
    Ref<SceneObject> _disabledButton;  // covers the button
    Ref<Animator> _animator;
    Ref<SceneObject> _flash;
};
