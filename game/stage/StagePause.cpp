#include "game/stage/StagePause.h"

#include "engine/Clock.h"
#include "game/GameSettings.h"
#include "game/stage/GameControl.h"

bool IsStagePaused() {
    return GameControl::Instance && GameControl::Instance->IsPaused();
}

bool IsPausedByButton() {
    return IsStagePaused() && GameSettings::IsSinglePlayer() &&
           GameControl::Instance->PauseButtonClicked;
}

Routine StageSeconds(float seconds) {
    while (seconds > 0) {
        co_await NextFrame();
        if (!IsStagePaused()) seconds -= FrameTime();
    }
}
