// The bar at the bottom of the menu. Menu pages are opened through it.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Event.h"

class CanvasGroup;
class HorizontalNavigationUIController;
class NavigationButton;

class NavigationControl : public Component {
public:
    static inline Ref<NavigationControl> Instance;

    bool IsEnabled = true;  // otherwise it ignores taps
    // Raised once per actual change, after the new page has become the current one.
    Event<> OnActiveScreenChange;
    Event<int> OnSpecificActiveScreenChange;

    void OnNavigationButtonClicked(int index);
    void ChangeScreen(int index);
    void ChangeActiveButton(int index);
    void Hide();
    void Show();

    // Called by ScreenScroll.
    void ShowLocks();
    void NotifyPageChange(int index);

protected:
    void OnCreate() override;

private:
    void ShowShop();

    std::vector<Ref<NavigationButton>> NavigationButtons;  // one for each page
    Ref<CanvasGroup> _thisCanvasGroup;
    Ref<HorizontalNavigationUIController> horizontalNavigation;
};
