// Finding the first item unlocks the equipment page. The first item from a chest starts the lesson
// on wearing it.
#include "game/economy/rewards/ChestControllerAlternate.h"
#include "game/items/ItemManager.h"
#include "game/onboarding/MenuTutorialManagerFreedom.h"
#include "game/services/MenuTutorialEventController.h"

static void OpenEquipmentPage() {
    if (MenuTutorialEventController::GetTutorialStatus("Equipment") > 0) return;
    MenuTutorialEventController::UnlockInstruction("Equipment");
    if (auto& lessons = MenuTutorialManagerFreedom::Instance) lessons->UnlockAvailable();
}

static void StartEquipLesson() {
    MenuTutorialManagerFreedom* lessons = MenuTutorialManagerFreedom::Instance.Get();
    if (!lessons || MenuTutorialEventController::GetTutorialStatus("Equipment") >= 1) return;
    lessons->ItemCheckTut();
    MenuTutorialEventController::Finish("Equipment");
}

static const bool isListening = [] {
    ItemManager::OnItemFound.Add(OpenEquipmentPage);
    ItemManager::OnItemGranted.Add(+[] { ChestControllerAlternate::OnClose = StartEquipLesson; });
    return true;
}();
