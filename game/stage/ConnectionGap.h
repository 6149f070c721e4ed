// What becomes of a run while the backend cannot be reached: the stage stands still, a partner is
// lost, and afterwards the player goes on from the pause screen.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"
#include "game/backend/InternetConnectionCheck.h"

class ConnectionGap : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnAnswer(bool hadConnection);
    void ShowPauseScreen();
    void GoOn();
    void LeaveSharedRun();

    bool _previousHasInternetValue = InternetConnectionCheck::HasInternet;
    GamePause _previousGamePauseState = GamePause::NO;  // to go on with after a loss
};
