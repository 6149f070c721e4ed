// Leads from the first-run tutorial to the first menu.
#pragma once

#include "engine/Component.h"

class AfterTutorialInit : public Component {
protected:
    void OnCreate() override;
    void OnFirstFrame() override { StartRoutine(OpenMenu()); }

private:
    Routine OpenMenu();
};
