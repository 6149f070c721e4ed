// For a screen that the player has to answer before the fight continues. If another screen replaces
// it, say because the partner is down, it returns afterwards.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class CustomScreen;

class StageQuestion : public Component {
public:
    // Hides the screen and continues the fight. False if already answered, say by a second finger.
    bool Answer();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void OnShown();
    void KeepPaused();
    void StopTime(bool isStopped);

    bool stopsTime = false;  // stops the whole game's clock, not only the fight

    Ref<CustomScreen> screen;
    bool isAsked = false;
    bool isWaiting = false;  // for the screen that replaced it
    bool isTimeStopped = false;
};
