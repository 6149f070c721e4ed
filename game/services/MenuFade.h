// Black over the menu, before a run begins.
#pragma once

#include <functional>

#include "engine/Component.h"

class Animator;
class CanvasGroup;

class MenuFade : public Component {
public:
    static inline Ref<MenuFade> Instance;

    void SetCallback(std::function<void()> action) { callback = std::move(action); }
    void StartFadeIn();  // to black; then the action comes
    void FadeBack();     // nothing came of it: the menu is there again
    bool IsDark() const;
    void FadeIn();  // called by the animation

protected:
    void OnCreate() override;

private:
    void SetDark(bool isDark);

    Ref<CanvasGroup> black;
    std::function<void()> callback;
};
