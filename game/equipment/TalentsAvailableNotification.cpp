// No scene of the game uses this: the tab of the talents asks what one costs, too, as TopBarUiNew
// knows.
#include "engine/Describe.h"
#include "game/equipment/NotificationManager.h"
#include "game/services/MenuTutorialEventController.h"
#include "game/services/UINotification.h"

// Waits until the player has been shown what talents are.
class TalentsAvailableNotification : public UINotification {
    void DisplayData() override {
        if (MenuTutorialEventController::GetTutorialStatus("Talents") > 1)
            Show(NotificationManager::Check_HasTalentsAvailable());
    }
};

DESCRIBE(TalentsAvailableNotification, UINotification)
