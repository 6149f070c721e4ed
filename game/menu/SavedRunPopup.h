// Whoever's game ended within a run is asked, before anything else, whether he goes on there.
#pragma once

#include "engine/Component.h"

class Label;

class SavedRunPopup : public Component {
public:
    static bool CheckForSavedRun();
    void KeepAsking();  // whoever taps beside it has to choose all the same

private:
    void Describe(const struct RunProgress& run) const;

    Ref<Label> place, coins;
};
