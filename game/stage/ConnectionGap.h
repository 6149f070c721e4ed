// What becomes of a run while the backend cannot be reached: the stage stands still, a partner is
// lost, and afterwards the player goes on from the pause screen.
#pragma once

#include "engine/Component.h"
#include "game/backend/InternetConnectionCheck.h"

class ConnectionGap : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnAnswer();
    void ShowPauseScreen();
    void LeaveSharedRun();

    bool _previousHasInternetValue = InternetConnectionCheck::HasInternet;
};
