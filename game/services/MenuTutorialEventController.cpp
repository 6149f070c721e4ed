#include "game/services/MenuTutorialEventController.h"

#include "engine/Preferences.h"

static std::string KeyOf(const std::string& id) {
    return "UITutorial " + id;
}

int MenuTutorialEventController::GetTutorialStatus(const std::string& id) {
    return Preferences::GetInt("FinishedMenuLessons") == 1 ? Finished
                                                           : Preferences::GetInt(KeyOf(id));
}

void MenuTutorialEventController::UnlockInstruction(const std::string& ID) {
    if (GetTutorialStatus(ID) != Locked) return;
    Preferences::SetInt(KeyOf(ID), Unlocked);
    Preferences::Save();
}

void MenuTutorialEventController::Finish(const std::string& ID) {
    Preferences::SetInt(KeyOf(ID), Finished);
}
