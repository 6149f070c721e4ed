// If the game was closed during a run, asks the player first of all whether to continue it.
#pragma once

#include "engine/Component.h"

class Label;

class SavedRunPopup : public Component {
public:
    static bool CheckForSavedRun();
    // While it asks, nothing may close it: the next run would replace the interrupted one.
    static bool IsAsking();
    void KeepAsking();  // on a tap outside the popup: the player has to choose

private:
    void Describe(const struct RunProgress& run) const;

    Ref<Label> place, coins;
};
