// Lets the backend's clock run on between its answers.
#pragma once

#include "engine/Component.h"

class ServerTimeTick : public Component {
protected:
    void OnFirstFrame() override { StartRoutine(Tick()); }

private:
    Routine Tick();
};
