// Fades the menu to black before a run starts.
#pragma once

#include <functional>

#include "engine/Component.h"

class Animator;
class CanvasGroup;

class MenuFade : public Component {
public:
    static inline Ref<MenuFade> Instance;
    static bool IsDark();  // a run is starting

    void SetCallback(std::function<void()> action) { callback = std::move(action); }
    void StartFadeIn();  // fades to black, then runs the callback
    void FadeBack();     // if the run doesn't start after all
    void FadeIn();       // called by the animation once the menu is black; runs the callback

protected:
    void OnCreate() override;

private:
    void SetDark(bool isDark);

    Ref<CanvasGroup> black;
    std::function<void()> callback;
};
