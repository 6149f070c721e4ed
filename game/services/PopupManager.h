// The menu's popups, by the names of their objects. The current one is shown over a dim panel, and
// a tap outside closes it.
#pragma once

#include "game/services/ScreenControl.h"

class Animator;
class Label;

class PopupManager : public Component {
public:
    static inline Ref<PopupManager> Instance;

    Ref<CustomScreen> InsufficientGems;  // the toast
    Ref<Label> InsufficientText;
    Ref<CustomScreen> cover;  // darkens the popups beneath the current one
    bool PopupEnabled = false;

    bool Has(const std::string& name) const { return Find(name); }
    void ShowPopup(const std::string& name);      // closes all others
    void ShowPopupOnly(const std::string& name);  // over the open ones, which return once it closes
    void HidePopup(const std::string& name);      // returns to the one beneath
    void HideAllPopups();

    void ShowTextNotification(const std::string& text);
    void ShowInsufficientCoinsNotification();
    void ShowInsufficientDiamondsNotification();
    void ShowConnectionLostNotification();
    void HidePopupPanel();
    void TurnOffAnimationForInsufficientGems();

    CustomScreen* CurrentlyActivePopup() const { return _currentlyActivePopup.Get(); }

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ReleaseDragLater();
    void ReleaseDrag();
    void BlockHastyTaps();
    void EndNotification();
    void Darken(bool isDark);  // the menu behind the popups
    CustomScreen* Open(const std::string& name);
    void MakeCurrent(CustomScreen& popup);
    void CoverOthers();
    CustomScreen* Find(const std::string& name) const;
    bool IsInside(const CustomScreen& popup, Vector2 point) const;

    std::vector<Ref<CustomScreen>> _popups;
    Ref<CustomScreen> _popupPanel;
    Ref<Animator> _insufficientGemsAnimator;
    RoutineHandle notificationEnd, mapRelease;
    Ref<CustomScreen> _currentlyActivePopup;
    Ref<CustomScreen> _tappablePopup;  // the current one in the last frame
};
