#include "game/stage/StagePause.h"

#include "game/stage/GameControl.h"
#include "game/stage/GameSettings.h"

bool IsStagePaused() {
    return GameControl::Instance && GameControl::Instance->IsPaused();
}

bool IsPausedByButton() {
    return IsStagePaused() && GameSettings::IsSinglePlayer() &&
           GameControl::Instance->PauseButtonClicked;
}
