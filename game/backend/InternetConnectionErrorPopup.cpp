#include "game/backend/InternetConnectionErrorPopup.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "game/stage/GameSettings.h"

DESCRIBE(InternetConnectionErrorPopup, Component, OnRetryClick)

void InternetConnectionErrorPopup::OnCreate() {
    Instance = this;
    _thisCanvasGroup = object->Get<CanvasGroup>();
}

void InternetConnectionErrorPopup::ShowPopup() {
    Show(true);
}
void InternetConnectionErrorPopup::HidePopup() {
    Show(false);
}

void InternetConnectionErrorPopup::Show(bool isShown) {
    GameSettings::DisableMapDragAndTap = isShown;
    if (!_thisCanvasGroup) return;
    _thisCanvasGroup->isInteractable = isShown;
    _thisCanvasGroup->blocksTouches = isShown;
    _thisCanvasGroup->opacity = isShown ? 1 : 0;
}

bool InternetConnectionErrorPopup::IsPopupActive() const {
    return _thisCanvasGroup && _thisCanvasGroup->opacity == 1;
}
