// A stage's screens: panels that fade in and out, addressed by the names of their objects.
#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "engine/canvas/Reaction.h"

class CanvasGroup;

// Every screen and popup has one.
class CustomScreen : public Component {
public:
    Ref<class CanvasGroup> CanvasGroup;
    float growsFrom = 1;  // its scale while invisible
    bool asks = true;     // the player has to respond to it
    Reaction tapOutside;  // for popups; if unset, closes the popup
    Event<> shown;        // raised each time it opens

    void Show();  // touchable at once, while it fades in
    void Hide();
    void Close();  // a popup returns to the one beneath it
    void OnTapOutside();
    bool IsScreenActive() const;  // fully visible
    bool IsOpen() const;          // from Show until Hide

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    int Order() const override { return -10; }  // early, so that others see this frame's state
    void CheckContent(ContentReport& report) const override;
    void Switch(bool isOn);

    bool _show = false, _hide = false;
    float _alpha = 0;
};

class ScreenControl : public Component {
public:
    static inline Ref<ScreenControl> Instance;
    static inline bool DefeatOrVictory = false;  // the run's result is being shown

    void ShowScreen(const std::string& screenToShow);  // and hides all others
    void OnlyShowScreen(const std::string& screenToShow);
    void HideScreen(const std::string& screenToHide);
    bool HasOpenQuestion() const;  // a screen is waiting for an answer
    void AddScreen(Ref<CustomScreen> screen);
    void DisableCanvasCamera();  // leaves it visible, but not touchable

protected:
    void OnCreate() override;

private:
    std::vector<Ref<CustomScreen>> _allScreens;
    Ref<CanvasGroup> _canvasCamera;
};
