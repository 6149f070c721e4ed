#include "game/services/PopupManager.h"

#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "game/GameSettings.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/LocalizationController.h"
#include "game/services/MenuCover.h"
#include "game/services/MenuFade.h"

DESCRIBE(PopupManager, Component, InsufficientGems, InsufficientText, cover, ShowPopup,
         ShowPopupOnly, HidePopup, HideAllPopups, ShowTextNotification,
         ShowInsufficientDiamondsNotification, HidePopupPanel, ReleaseDrag,
         TurnOffAnimationForInsufficientGems)

void PopupManager::OnCreate() {
    if (!Instance) Instance = this;
    _popupPanel = object->Get<CustomScreen>();
    if (InsufficientGems) _insufficientGemsAnimator = InsufficientGems->object->Get<Animator>();
    for (CustomScreen* popup : object->GetAllInChildren<CustomScreen>())
        if (popup != _popupPanel && popup != cover) _popups.push_back(popup);
    HideAllPopups();
}

CustomScreen* PopupManager::Find(const std::string& name) const {
    for (auto& popup : _popups)
        if (popup && popup->object->name == name) return popup.Get();
    return nullptr;
}

// For new players, this is also reported to analytics.
void PopupManager::MakeCurrent(CustomScreen& popup) {
    _currentlyActivePopup = &popup;
    CoverOthers();
    if (Preferences::GetInt("Finished_onboarding_menu", 0) == 0)
        AnalyticsManager::LogEvent("onboarding_popup_select", "menu_popup", popup.object->name);
}

// Draws the object over its siblings.
static void BringToTop(SceneObject& object) {
    object.SetChildIndex(int(object.Parent()->Children().size()) - 1);
}
static void ShowOnTop(CustomScreen& screen) {
    BringToTop(*screen.object);
    screen.Show();
}

void PopupManager::CoverOthers() {
    bool isOverOthers = std::ranges::any_of(_popups, [this](auto& popup) {
        return popup && popup != _currentlyActivePopup && popup != InsufficientGems &&
               popup->IsOpen();
    });
    if (!isOverOthers) return cover->Hide();
    ShowOnTop(*cover);
    BringToTop(*_currentlyActivePopup->object);
}

void PopupManager::ShowPopup(const std::string& name) {
    CustomScreen* wanted = Open(name);
    if (!wanted) return;
    for (auto& popup : _popups)
        if (popup && popup != wanted) popup->Hide();
    cover->Hide();
    _currentlyActivePopup = wanted;
}

void PopupManager::ShowPopupOnly(const std::string& name) {
    if (CustomScreen* popup = Open(name)) MakeCurrent(*popup);
}

// An unknown name changes nothing; otherwise the menu would stay dark.
CustomScreen* PopupManager::Open(const std::string& name) {
    CustomScreen* popup = Find(name);
    if (!popup) {
        LogError("There is no popup \"", name, "\"");
        return nullptr;
    }
    EndNotification();
    StopRoutine(mapRelease);
    GameSettings::DisableMapDragAndTap.Hold(this);
    Darken(true);
    _popupPanel->Show();
    PopupEnabled = true;
    ShowOnTop(*popup);
    return popup;
}

void PopupManager::Darken(bool isDark) {
    if (auto* backdrop = object->Get<Image>()) backdrop->SetEnabled(isDark);
}

void PopupManager::HidePopup(const std::string& name) {
    if (CustomScreen* popup = Find(name)) popup->Hide();
    for (auto& popup : _popups) {
        if (!popup || !_currentlyActivePopup) continue;
        if (!popup->IsOpen() || !popup->IsScreenActive()) continue;
        const std::string& beneath = popup->object->name;
        if (beneath == name || beneath == _currentlyActivePopup->object->name) continue;
        return MakeCurrent(*popup);
    }
    HideAllPopups();
}

void PopupManager::HideAllPopups() {
    ReleaseDragLater();
    if (_popupPanel) _popupPanel->Hide();
    PopupEnabled = false;
    for (auto& popup : _popups)
        if (popup) popup->Hide();
    cover->Hide();
    _currentlyActivePopup = nullptr;
}

// Delayed, so that the touch that closes a popup doesn't drag the map.
void PopupManager::ReleaseDragLater() {
    StopRoutine(mapRelease);
    mapRelease = CallLater("ReleaseDrag", 0.1f);
}
void PopupManager::ReleaseDrag() {
    GameSettings::DisableMapDragAndTap.LetGo(this);
}

bool PopupManager::IsInside(const CustomScreen& popup, Vector2 point) const {
    Rect* rect = Rect::Of(*popup.object);
    return !rect || rect->Contains(point);
}

// Keeps a quick second tap from reaching what is beneath a popup that is still fading out.
void PopupManager::BlockHastyTaps() {
    CanvasGroup& backdrop = *_popupPanel->CanvasGroup;
    backdrop.blocksTouches = PopupEnabled || backdrop.opacity > 0;
}

// Ignores taps in the frame in which a popup becomes current: they were meant for something else.
void PopupManager::OnFrame() {
    BlockHastyTaps();
    bool isNew = _tappablePopup != _currentlyActivePopup;
    _tappablePopup = _currentlyActivePopup;
    if (isNew) return;
    const Touch* pointer = Input::Pointer();
    if (!pointer || !pointer->isNew || !_currentlyActivePopup || !_popupPanel->IsScreenActive())
        return;
    if (MenuFade::IsDark() || MenuCover::IsMenuCovered) return;
    if (!IsInside(*_currentlyActivePopup, pointer->position * Screen::Size()))
        _currentlyActivePopup->OnTapOutside();
}

// The notification closes whatever was open when it appeared, but nothing opened since. On its own,
// it leaves the menu bright and usable.
void PopupManager::ShowTextNotification(const std::string& text) {
    EndNotification();
    Darken(bool(_currentlyActivePopup));
    _popupPanel->Show();
    InsufficientText->SetText(text);
    ShowOnTop(*InsufficientGems);
    if (_insufficientGemsAnimator) _insufficientGemsAnimator->SetBool("StartAnimation", true);
    notificationEnd = CallLater("HidePopupPanel", 1.1f);
}

void PopupManager::EndNotification() {
    StopRoutine(notificationEnd);
    TurnOffAnimationForInsufficientGems();
    if (InsufficientGems) InsufficientGems->Hide();
}

void PopupManager::ShowInsufficientCoinsNotification() {
    ShowTextNotification(LocalizationController::GetSingleText("Insufficient_golds!"));
}
void PopupManager::ShowInsufficientDiamondsNotification() {
    ShowTextNotification(LocalizationController::GetSingleText("Insufficient_Gems"));
}
void PopupManager::ShowConnectionLostNotification() {
    ShowTextNotification(LocalizationController::GetSingleText("Connection_Lost"));
}

void PopupManager::TurnOffAnimationForInsufficientGems() {
    if (_insufficientGemsAnimator) _insufficientGemsAnimator->SetBool("StartAnimation", false);
}

void PopupManager::HidePopupPanel() {
    TurnOffAnimationForInsufficientGems();
    HideAllPopups();
}
