#include "game/menu/SavedRunPopup.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "game/stage/Chapters.h"
#include "game/stage/SavedRun.h"

DESCRIBE(SavedRunPopup, Component, place, coins, KeepAsking)

bool SavedRunPopup::CheckForSavedRun() {
    std::optional<RunProgress> run = SavedRun::FindResumable();
    if (!run) return false;
    Scenes::FindFirst<SavedRunPopup>(true)->Describe(*run);
    PopupManager::Instance->ShowPopup("SavedRunPopup");
    return true;
}

bool SavedRunPopup::IsAsking() {
    const CustomScreen* popup = PopupManager::Instance->CurrentlyActivePopup();
    return popup && popup->object->Get<SavedRunPopup>();
}

void SavedRunPopup::Describe(const RunProgress& run) const {
    std::string where = ChapterTitle(run.Chapter);
    if (run.Room > 1)
        where += Text(" - ", LocalizationController::GetSingleText("Room"), " ", run.Room - 1);
    place->SetText(where);
    coins->SetText(Text("x", run.Coins));
    Rect* window = object->Get<Rect>();
    SceneObject* amount = coins->object->Parent();
    if (run.Coins <= 0 && amount->IsActiveSelf())  // close the gap it leaves
        window->SetHeight(window->Height() - amount->Get<Rect>()->Height());
    amount->SetActive(run.Coins > 0);
}

void SavedRunPopup::KeepAsking() {
    CanvasMotion::Pop(*object);
}
