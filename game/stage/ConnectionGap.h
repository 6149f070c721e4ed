// Handles a run while the backend can't be reached: the stage is frozen, the partner is lost, and
// afterwards the player continues from the pause screen.
#pragma once

#include "engine/Component.h"
#include "game/backend/InternetConnectionCheck.h"

class ConnectionGap : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnConnectionChecked();
    void ShowPauseScreen();
    void LeaveSharedRun();

    bool _previousHasInternetValue = InternetConnectionCheck::HasInternet;
};
