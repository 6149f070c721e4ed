// Screens of a stage: panels that fade in and out, and are asked for by their objects' names.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/Template.h"

class Camera;
class CanvasGroup;

class CustomScreen : public Component {
public:
    Ref<class CanvasGroup> CanvasGroup;

    void Show();
    void Hide();
    bool IsScreenActive() const;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    bool _show = false, _hide = false;
    float _alpha = 0;
};

class ScreenControl : public Component {
public:
    static inline Ref<ScreenControl> Instance;
    static inline bool DefeatOrVictory = false;     // the run's result is on the screen
    static bool IsVictoryShown() { return false; }  // nobody shows it yet

    void ShowScreen(const std::string& screenToShow);  // and hides all others
    void OnlyShowScreen(const std::string& screenToShow);
    void HideScreen(const std::string& screenToHide);
    void AddScreen(Ref<CustomScreen> screen);

protected:
    void OnCreate() override;

private:
    std::vector<Ref<CustomScreen>> _allScreens;
};

// Brings the canvas of a run.
class CanvasController : public Component {
public:
    static inline Ref<CanvasController> Instance;
    Ref<Camera> VictoryScreenCamera;

protected:
    void OnCreate() override;
};
