#include "game/menu/MenuTurns.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/economy/gifts/FreeEnergyPopup.h"
#include "game/economy/gifts/NewDailyGiftScreenControl.h"
#include "game/economy/shop/StarterPackPopup.h"
#include "game/menu/SavedRunPopup.h"
#include "game/menu/ScreenScroll.h"
#include "game/menu/TopBarUiNew.h"
#include "game/platform/RateUsPopup.h"
#include "game/services/MenuCover.h"
#include "game/services/MenuFade.h"
#include "game/services/PopupManager.h"

DESCRIBE(MenuTurns, Component)

static bool IsMenuIdle() {
    return !MenuCover::IsMenuCovered && !PopupManager::Instance->PopupEnabled &&
           !MenuFade::IsDark() && !TopBarUiNew::Instance->IsCounting();
}

static bool IsPlayerAtHome() {
    const SceneObject* page = ScreenScroll::Instance->GetCurrentlyActiveScreen();
    return page && page->name == "WorldScreen";
}

static bool IsHomeIdle() {
    return IsPlayerAtHome() && IsMenuIdle();
}

// On other pages, lessons don't wait for what only opens on the home page.
bool MenuTurns::CanShowLessons() const {
    return IsMenuIdle() && (arePopupsDone || !IsPlayerAtHome());
}

void MenuTurns::OnCreate() {
    if (!Instance) Instance = this;
}

void MenuTurns::OnFirstFrame() {
    StartRoutine(ShowPopupsInTurn());
}

// Each opens its popup if it is due, and returns whether it did. The rating popup only opens once
// the starter pack has been shown. It is checked first, so that the two never open on the same
// visit.
static bool (*const Checks[])() = {
    FreeEnergyPopup::CheckForEnergyPopup, NewDailyGiftScreenControl::CheckForDailyGiftPopup,
    RateUsPopup::CheckForRateUsPopup, StarterPackPopup::CheckForStarterPackPopup};

// An interrupted run comes first, because no other run may start before that one is settled.
Routine MenuTurns::ShowPopupsInTurn() {
    SavedRunPopup::CheckForSavedRun();
    co_await Seconds(0.7f);
    for (auto check : Checks) {
        co_await Until(&IsHomeIdle);
        if (!check()) continue;
        co_await Until(&IsHomeIdle);
        co_await Seconds(0.5f);  // rewards may still fly to the top bar
    }
    co_await Seconds(1);  // the home page shows what is new
    arePopupsDone = true;
}
