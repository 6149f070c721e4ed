#include "game/menu/Chapter2Popup.h"

#include "engine/Describe.h"
#include "game/menu/NavigationControl.h"
#include "game/services/PopupManager.h"

DESCRIBE(Chapter2Popup, Component, OnGoToEventsClick, Close)

void Chapter2Popup::OnGoToEventsClick() {
    constexpr int eventsPage = 4;
    NavigationControl::Instance->OnNavigationButtonClicked(eventsPage);
    Close();
}

void Chapter2Popup::Close() {
    PopupManager::Instance->HideAllPopups();
}
