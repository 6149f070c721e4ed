// The menu's buttons that open and close popups.
#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksManager.h"
#include "game/menu/ButtonControl.h"
#include "game/menu/ChangeNamePopup.h"
#include "game/platform/TorvaneNative.h"
#include "game/services/PopupManager.h"
#include "game/wheels/MenuSpinningWheel.h"
#include "game/wheels/StageSpinnerWheel.h"

DESCRIBE_MORE(ButtonControl, OnChallengesButtonClick, OnQuestsButtonClick,
              OnDailyShopPopupButtonClick, OnDailyShopCloseButtonClick, OnDailyLoginButtonClick,
              OnSpinningWheelButtonClick, PlanetMapButtonClick, OnHelpButtonClick,
              OnSettingsButtonClick, OnSettingsBackButtonClick, OnLanguageButtonClick,
              OnLanguageXButtonClick, OnPopupCloseClick, ChangeDisplayName)
DESCRIBE_MORE(ButtonControl, OnTermsOfServiceButtonClick, OnPrivacyButtonClick,
              OnFacebookLoginClick, OnGoogleLoginClick)

static void Show(const char* popup) {
    PopupManager::Instance->ShowPopup(popup);
}
static void ShowOver(const char* popup) {  // over the settings, if opened from there
    PopupManager::Instance->ShowPopupOnly(popup);
}
static void Hide(const char* popup) {
    PopupManager::Instance->HidePopup(popup);
}

void ButtonControl::OnChallengesButtonClick() {
    Show("ChallengesPopup");
}
void ButtonControl::OnQuestsButtonClick() {
    Show("DailyQuestsPopup");
}
void ButtonControl::OnDailyShopPopupButtonClick() {
    Show("DailyShopPopup");
}
void ButtonControl::OnDailyShopCloseButtonClick() {
    Hide("DailyShopPopup");
}

void ButtonControl::OnDailyLoginButtonClick() {
    ShowOver("DailyGiftScreen");
}

void ButtonControl::OnSpinningWheelButtonClick() {
    if (auto* wheel = Scenes::FindFirst<MenuSpinningWheel>(true)) wheel->SetUpRewardsList();
}

void ButtonControl::PlanetMapButtonClick() {
    GameSettings::AutoCameraMoveOnPlanetMap = false;
    if (auto* wheel = Scenes::FindFirst<StageSpinnerWheel>()) wheel->DelayFadeInAnimOnMenu();
}

void ButtonControl::OnHelpButtonClick() {
    ShowOver("HelpPopup");
}
void ButtonControl::OnSettingsButtonClick() {
    Show("SettingsScreen");
}
void ButtonControl::OnSettingsBackButtonClick() {
    OnPopupCloseClick();
}
void ButtonControl::OnLanguageButtonClick() {
    ShowOver("ChangeLanguagePopup");
}
void ButtonControl::OnLanguageXButtonClick() {
    Hide("ChangeLanguagePopup");
}
void ButtonControl::ChangeDisplayName() {
    ShowOver("ChangeNamePopup");
    if (ChangeNamePopup::Instance) ChangeNamePopup::Instance->Initialize();
}
void ButtonControl::OnPopupCloseClick() {
    PopupManager::Instance->HideAllPopups();
}

void ButtonControl::OnTermsOfServiceButtonClick() {
    TorvaneNative::Native::OpenTermsPage();
}
void ButtonControl::OnPrivacyButtonClick() {
    TorvaneNative::Native::OpenPrivacyPage();
}

void ButtonControl::OnFacebookLoginClick() {
    GamesparksManager::Instance.FacebookAuthenticationRequest();
}
void ButtonControl::OnGoogleLoginClick() {
    GamesparksManager::Instance.GooglePlayAuthenticationRequest();
}
