#include "game/menu/NavigationControl.h"

#include "engine/Describe.h"
#include "engine/Preferences.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Rect.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/menu/HorizontalNavigationUIController.h"
#include "game/menu/NavigationButton.h"
#include "game/menu/ScreenScroll.h"
#include "game/onboarding/MenuTutorialManagerFreedom.h"
#include "game/platform/AnalyticsManager.h"
#include "game/platform/AndroidNotificationManager.h"

DESCRIBE(NavigationControl, Component, horizontalNavigation, OnNavigationButtonClicked, Hide, Show)

static constexpr int ShopPage = 0, EventsPage = 4;

void NavigationControl::OnCreate() {
    if (!Instance) Instance = this;
    _thisCanvasGroup = object->Get<CanvasGroup>();
    for (NavigationButton* button : object->GetAllInChildren<NavigationButton>())
        NavigationButtons.push_back(button);
    AndroidNotificationManager::Instance.CrateReminderOpened.Add(this,
                                                                 &NavigationControl::ShowShop);
}

static bool IsOpen(int index) {
    return ScreenScroll::Instance && ScreenScroll::Instance->IsOpen(index);
}

void NavigationControl::OnNavigationButtonClicked(int index) {
    if (!IsEnabled) return;
    if (index == EventsPage && Preferences::GetInt("EventMenuTutorial", -1) == -1 && IsSignedIn())
        Preferences::SetInt("EventMenuTutorial", 1);
    if (!IsOpen(index)) return;
    ChangeScreen(index);
    ScreenScroll::Instance->SwipeOnButtonClick(index);
}

void NavigationControl::ShowShop() {
    OnNavigationButtonClicked(ShopPage);
}

// Page changes are only reported to analytics during onboarding.
void NavigationControl::ChangeScreen(int index) {
    if (!IsOpen(index)) return;
    ChangeActiveButton(index);
    if (Preferences::GetInt("Finished_onboarding_menu") == 0)
        AnalyticsManager::LogEvent("onboarding_screen_select", "onboarding_game_screen",
                                   ScreenScroll::Instance->Screen(index)->name);
}

void NavigationControl::ChangeActiveButton(int index) {
    for (int i = 0; i < int(NavigationButtons.size()); ++i) {
        NavigationButton& button = *NavigationButtons[size_t(i)];
        if (i != index || !IsOpen(index)) {
            button.DeactivateButton();
            continue;
        }
        button.ActivateButton();
        horizontalNavigation->Strech(button.ButtonRectTransform);
        if (MenuTutorialManagerFreedom::Instance)
            MenuTutorialManagerFreedom::Instance->SwipeEvent(index);
    }
}

void NavigationControl::ShowLocks() {
    for (int i = 0; i < int(NavigationButtons.size()); ++i)
        NavigationButtons[size_t(i)]->SetLocked(!IsOpen(i));
}

void NavigationControl::NotifyPageChange(int index) {
    OnActiveScreenChange.Raise();
    OnSpecificActiveScreenChange.Raise(index);
}

void NavigationControl::Hide() {
    _thisCanvasGroup->Hide();
}
void NavigationControl::Show() {
    _thisCanvasGroup->Show();
}
