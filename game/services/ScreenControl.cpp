#include "game/services/ScreenControl.h"

#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/canvas/CanvasGroup.h"
#include "game/services/PopupManager.h"

DESCRIBE(CustomScreen, Component, growsFrom, asks, tapOutside, Close)
DESCRIBE(ScreenControl, Component, _canvasCamera, ShowScreen, OnlyShowScreen, HideScreen)
STARTS_OVER(ScreenControl, DefeatOrVictory)

void CustomScreen::OnCreate() {
    CanvasGroup = object->Get<class CanvasGroup>();
}

bool CustomScreen::IsScreenActive() const {
    return CanvasGroup && CanvasGroup->opacity == 1;
}

bool CustomScreen::IsOpen() const {
    return CanvasGroup && CanvasGroup->isInteractable && CanvasGroup->blocksTouches;
}

void CustomScreen::Switch(bool isOn) {
    if (!CanvasGroup) return;
    CanvasGroup->isInteractable = CanvasGroup->blocksTouches = isOn;
    _show = isOn;
    _hide = !isOn;
}

void CustomScreen::Show() {
    Switch(true);
    shown.Raise();
}
void CustomScreen::Hide() {
    Switch(false);
}

void CustomScreen::Close() {
    auto* popups = object->GetInParents<PopupManager>();
    popups ? popups->HidePopup(std::string(object->name)) : Hide();
}

void CustomScreen::OnTapOutside() {
    tapOutside.operation.empty() ? Close() : tapOutside.Run(*object);
}

void CustomScreen::CheckContent(ContentReport& report) const {
    if (!tapOutside.operation.empty()) tapOutside.Check(report);
}

// Aims beyond the end values, so that each fade reaches them.
void CustomScreen::OnFrame() {
    if (!_show && !_hide) return;
    _alpha =
        _show ? Lerp(_alpha, 1.1f, 8 * UnscaledFrameTime()) : Lerp(_alpha, -0.1f, 8 * FrameTime());
    if (_alpha > 1 || _alpha < 0) {
        _show = _hide = false;
        _alpha = Clamp01(_alpha);
    }
    CanvasGroup->opacity = _alpha;
    if (growsFrom != 1) object->SetLocalScale(Vector3::One() * Lerp(growsFrom, 1, Clamp01(_alpha)));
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

bool ScreenControl::HasOpenQuestion() const {
    return std::ranges::any_of(
        _allScreens, [](auto& screen) { return screen && screen->asks && screen->IsOpen(); });
}

void ScreenControl::DisableCanvasCamera() {
    if (!_canvasCamera) return;
    _canvasCamera->opacity = 1;
    _canvasCamera->isInteractable = _canvasCamera->blocksTouches = false;
}
