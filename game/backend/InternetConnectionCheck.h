// Watches whether the backend can be reached. While it cannot, an overlay lies over everything and
// the stage stands still; afterwards the player goes on from the pause screen.
#pragma once

#include <functional>

#include "engine/Component.h"
#include "game/Enumerations.h"

class InternetConnectionCheck : public Component {
public:
    static inline bool HasInternet = true;
    static inline Ref<InternetConnectionCheck> Instance;

    void HasInternetConnection(bool hasConnection);
    void Subscribe();  // hears of every change from now on, once

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnApplicationPause(bool isPaused) override;

private:
    Routine CheckAfterReturn();
    void Unsubscribe();
    void ShowPauseScreen();
    void GoOn();
    void LeaveSharedRun();

    bool _previousHasInternetValue = HasInternet;
    GamePause _previousGamePauseState = GamePause::NO;  // to go on with after a loss
    int availabilityListener = 0;
};

// Asks the network itself; the answer comes within about a second.
class InternetConnectionCheckNew {
public:
    static void CheckInternetConnection(std::function<void(bool)> callback);
};
