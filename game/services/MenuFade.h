// Fades the menu to black before a run starts.
#pragma once

#include <functional>

#include "engine/Component.h"

class Animator;
class CanvasGroup;

class MenuFade : public Component {
public:
    static inline Ref<MenuFade> Instance;

    void SetCallback(std::function<void()> action) { callback = std::move(action); }
    void StartFadeIn();  // then runs the callback
    void FadeBack();     // if the run doesn't start after all
    bool IsDark() const;
    void FadeIn();  // called by the animation

protected:
    void OnCreate() override;

private:
    void SetDark(bool isDark);

    Ref<CanvasGroup> black;
    std::function<void()> callback;
};
