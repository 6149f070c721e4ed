#include "game/services/ScreenControl.h"

#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasGroup.h"

DESCRIBE(CustomScreen, Component)
DESCRIBE(ScreenControl, Component)
DESCRIBE(CanvasController, Component)

void CustomScreen::OnCreate() {
    CanvasGroup = object->Get<class CanvasGroup>();
}

bool CustomScreen::IsScreenActive() const {
    return CanvasGroup && CanvasGroup->opacity == 1;
}

void CustomScreen::Show() {
    if (!CanvasGroup) return;
    CanvasGroup->isInteractable = CanvasGroup->blocksTouches = true;
    _show = true;
    _hide = false;
}

void CustomScreen::Hide() {
    if (!CanvasGroup) return;
    CanvasGroup->isInteractable = CanvasGroup->blocksTouches = false;
    _show = false;
    _hide = true;
}

// Aims past the end, so that each fade gets there.
void CustomScreen::OnFrame() {
    if (!_show && !_hide) return;
    _alpha =
        _show ? Lerp(_alpha, 1.1f, 8 * UnscaledFrameTime()) : Lerp(_alpha, -0.1f, 8 * FrameTime());
    if (_alpha > 1 || _alpha < 0) {
        _show = _hide = false;
        _alpha = Clamp01(_alpha);
    }
    CanvasGroup->opacity = _alpha;
}

void ScreenControl::OnCreate() {
    if (!Instance) Instance = this;
    for (CustomScreen* screen : object->GetAllInChildren<CustomScreen>())
        _allScreens.push_back(screen);
}

void ScreenControl::AddScreen(Ref<CustomScreen> screen) {
    if (std::find(_allScreens.begin(), _allScreens.end(), screen) == _allScreens.end())
        _allScreens.push_back(screen);
}

void ScreenControl::ShowScreen(const std::string& screenToShow) {
    for (auto& screen : _allScreens) {
        if (!screen) continue;
        if (screen->object->name == screenToShow)
            screen->Show();
        else
            screen->Hide();
    }
}

void ScreenControl::OnlyShowScreen(const std::string& screenToShow) {
    for (auto& screen : _allScreens)
        if (screen && screen->object->name == screenToShow) screen->Show();
}

void ScreenControl::HideScreen(const std::string& screenToHide) {
    for (auto& screen : _allScreens)
        if (screen && screen->object->name == screenToHide) screen->Hide();
}

void CanvasController::OnCreate() {
    if (!Instance) {
        Instance = this;
        object->KeepAcrossScenes();
    }
    if (Scenes::Find("CanvasCamera(Clone)")) return;
    if (SceneObject* canvas = Create(TemplateNamed("CanvasCamera"))) canvas->KeepAcrossScenes();
}
