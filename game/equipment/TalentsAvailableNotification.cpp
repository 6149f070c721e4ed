// No scene of the game uses this: the talents tab gets its badge from TopBarUiNew, which also
// considers the price.
#include "engine/Describe.h"
#include "game/equipment/NotificationManager.h"
#include "game/services/MenuTutorialEventController.h"
#include "game/services/UINotification.h"

// Only appears once the player has finished the talents tutorial.
class TalentsAvailableNotification : public UINotification {
    void DisplayData() override {
        if (MenuTutorialEventController::GetTutorialStatus("Talents") > 1)
            Show(NotificationManager::Check_HasTalentsAvailable());
    }
};

DESCRIBE(TalentsAvailableNotification, UINotification)
