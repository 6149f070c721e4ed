// Lies on a screen that the player has to answer before the fight goes on. When another one takes
// its place, say because the partner has fallen, it comes back afterwards.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class CustomScreen;

class StageQuestion : public Component {
public:
    // Hides the screen and lets the fight go on. False when it has been answered: a second finger.
    bool Answer();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void OnShown();
    void Hold();
    void StopTime(bool isStopped);

    bool stopsTime = false;  // the game's clock too, not only the fight

    Ref<CustomScreen> screen;
    bool isAsked = false;
    bool isWaiting = false;  // for what has taken its place
    bool isTimeStopped = false;
};
