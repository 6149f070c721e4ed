// The bar along the menu's lower edge. Whoever wants to open a page of the menu asks it.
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

    bool IsEnabled = true;  // else it does not listen
    // Once for each real change, when the new page is the current one.
    Event<> OnActiveScreenChange;
    Event<int> OnSpecificActiveScreenChange;

    void OnNavigationButtonClicked(int index);
    void ChangeScreen(int index);
    void ChangeActiveButton(int index);
    void Hide();
    void Show();

    // Told by the pages.
    void ShowLocks();
    void AnnounceChange(int index);

protected:
    void OnCreate() override;

private:
    void ShowShop();

    std::vector<Ref<NavigationButton>> NavigationButtons;  // one for each page
    Ref<CanvasGroup> _thisCanvasGroup;
    Ref<HorizontalNavigationUIController> horizontalNavigation;
};
