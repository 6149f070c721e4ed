#include "game/menu/map/TutorialButton.h"

#include "engine/Describe.h"
#include "engine/canvas/Image.h"
#include "game/menu/map/MapPathDot.h"
#include "game/menu/map/SplineController.h"
#include "game/services/PopupManager.h"
#include "game/skills/PowerUpControl.h"

DESCRIBE(TutorialButton, ChapterPoint, PlayTutorial, CancelTutorialPopup)

void TutorialButton::ConfigurePath() {
    for (auto& dot : splineController->dots) {
        dot->Unlock();
        dot->image->SetNativeSize();
    }
}

// Power-ups that were bought for it are given back.
void TutorialButton::CancelTutorialPopup() {
    PowerUpControl::GiveBack();
    PopupManager::Instance->HideAllPopups();
}
