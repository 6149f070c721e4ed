// Screens of a stage: panels that fade in and out, and are asked for by their objects' names.
#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "engine/canvas/Reaction.h"

class CanvasGroup;

// Every screen and popup carries one.
class CustomScreen : public Component {
public:
    Ref<class CanvasGroup> CanvasGroup;
    float growsFrom = 1;  // its scale while it cannot be seen
    bool asks = true;     // the player has to do something about it
    Reaction tapBeside;   // of a popup; without one it closes
    Event<> shown;        // each time it opens

    void Show();  // can be touched from now on, and fades in
    void Hide();
    void Close();  // a popup gives way to the one beneath it
    void OnTapBeside();
    bool IsScreenActive() const;  // fully
    bool IsOpen() const;          // from Show on, until Hide

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    int Order() const override { return -10; }  // whoever looks at it sees this frame's state
    void CheckContent(ContentReport& report) const override;
    void Switch(bool isOn);

    bool _show = false, _hide = false;
    float _alpha = 0;
};

class ScreenControl : public Component {
public:
    static inline Ref<ScreenControl> Instance;
    static inline bool DefeatOrVictory = false;  // the run's result is on the screen

    void ShowScreen(const std::string& screenToShow);  // and hides all others
    void OnlyShowScreen(const std::string& screenToShow);
    void HideScreen(const std::string& screenToHide);
    bool IsPlayerAsked() const;  // a screen waits for an answer
    void AddScreen(Ref<CustomScreen> screen);
    void DisableCanvasCamera();  // can be seen and no longer touched

protected:
    void OnCreate() override;

private:
    std::vector<Ref<CustomScreen>> _allScreens;
    Ref<CanvasGroup> _canvasCamera;
};
