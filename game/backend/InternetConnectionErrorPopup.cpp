#include "game/backend/InternetConnectionErrorPopup.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/services/BackendService.h"
#include "game/GameSettings.h"
#include "game/backend/InternetConnectionCheck.h"
#include "game/services/LocalizationController.h"

DESCRIBE(InternetConnectionErrorPopup, Component, headerText, descriptionText, OnRetryClick)

void InternetConnectionErrorPopup::OnCreate() {
    Instance = this;
    _thisCanvasGroup = object->Get<CanvasGroup>();
}

// The scene may have been loaded while the connection was down.
void InternetConnectionErrorPopup::OnFirstFrame() {
    if (!InternetConnectionCheck::HasInternet) ShowPopup();
}

void InternetConnectionErrorPopup::ShowPopup() {
    std::string reason =
        BackendService::Instance ? BackendService::Instance->UnavailableReason() : "";
    ShowMessage(reason.empty() ? "Connection_Lost" : reason);
}
void InternetConnectionErrorPopup::ShowNotLoaded() {
    ShowMessage("Not_Loaded");
}
void InternetConnectionErrorPopup::HidePopup() {
    Show(false);
}

void InternetConnectionErrorPopup::ShowMessage(const std::string& key) {
    const auto& text = LocalizationController::GetSingleText;
    if (headerText) headerText->SetText(text(key));
    if (descriptionText) descriptionText->SetText(text(key + "_Description"));
    Show(true);
}

void InternetConnectionErrorPopup::Show(bool isShown) {
    HeldSwitch& hold = GameSettings::DisableMapDragAndTap;
    isShown ? hold.Hold(this) : hold.LetGo(this);
    if (!_thisCanvasGroup) return;
    _thisCanvasGroup->isInteractable = isShown;
    _thisCanvasGroup->blocksTouches = isShown;
    _thisCanvasGroup->opacity = isShown ? 1 : 0;
}

bool InternetConnectionErrorPopup::IsPopupActive() const {
    return _thisCanvasGroup && _thisCanvasGroup->opacity == 1;
}
