#include "game/menu/QuitApplicationPopup.h"

#include "engine/Describe.h"
#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/menu/SavedRunPopup.h"
#include "game/platform/TorvaneNative.h"
#include "game/services/LocalizationController.h"
#include "game/services/MenuCover.h"
#include "game/services/MenuFade.h"
#include "game/services/PopupManager.h"
#include "game/stage/sound/EliasController.h"

DESCRIBE(QuitApplicationPopup, Component, QuitApplicationPopupHide, OnApplicationQuitClick)

void QuitApplicationPopup::QuitApplicationPopupShow() {
    if (!Input::Take(Key::Escape)) return;
    if (MenuFade::IsDark()) return;        // a paid run is starting
    if (MenuCover::IsMenuCovered) return;  // a chest is opening, or a card is closing
    if (!SavedRunPopup::IsAsking()) QuitApplicationPopupHide();
    auto text = [](const char* key) { return LocalizationController::GetSingleText(key); };
    TorvaneNative::Popups::ShowDialog(text("Quit_Title"), text("Quit_Question"), text("Common_Yes"),
                                      text("Common_No"), "", ShowDialogResponse);
}

void QuitApplicationPopup::ShowDialogResponse(MessageResponse response) {
    if (response == MessageResponse::OK) QuitGame();
}

void QuitApplicationPopup::QuitApplicationPopupHide() {
    PopupManager::Instance->HideAllPopups();
}

void QuitApplicationPopup::OnApplicationQuitClick() {
    StartRoutine(StopAllSound());
}

Routine QuitApplicationPopup::StopAllSound() {
    QuitApplicationPopupHide();
    co_await Seconds(0.05f);
    Sound::StopAll();
    Ref<EliasController> music = EliasController::Instance;
    if (music) music->Disable();
    co_await Seconds(0.05f);
    if (music) music->object->Destroy();
}
