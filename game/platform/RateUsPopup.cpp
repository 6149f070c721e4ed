#include "game/platform/RateUsPopup.h"

#include "engine/Describe.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/platform/TorvaneNative.h"
#include "game/services/PopupManager.h"

DESCRIBE(RateUsPopup, Component, _fullStars, _rating, OnButtonClick, OnLaterButtonClick,
         OnRateButtonClick)

// Asks only once, and only returning players who have already seen the starter pack.
bool RateUsPopup::CheckForRateUsPopup() {
    bool mayAsk = IsSignedIn() && Preferences::GetInt("SHOW_STARTER_PACK", -1) == 1 &&
                  Preferences::GetInt("RateUsCounter", -1) > 1 &&
                  Preferences::GetInt("DontShowRateUs", -1) == -1;
    if (!mayAsk) return false;
    Preferences::SetInt("DontShowRateUs", 1);
    PopupManager::Instance->ShowPopup("RateUsPopup");
    return true;
}

void RateUsPopup::ShowStars() {
    for (size_t i = 0; i < _fullStars.size(); ++i) _fullStars[i]->SetActive(int(i) < _rating);
}

void RateUsPopup::OnButtonClick(int star) {
    _rating = star + 1;
    ShowStars();
}

void RateUsPopup::OnLaterButtonClick() {
    if (PopupManager::Instance) PopupManager::Instance->HidePopup("RateUsPopup");
}

void RateUsPopup::OnRateButtonClick() {
    if (_rating > 3) TorvaneNative::Native::OpenStorePage();
    OnLaterButtonClick();
}
