// Lets the backend's clock run on between its answers.
#pragma once

#include "engine/Component.h"

class ServerTimeTick : public Component {
protected:
    void OnFirstFrame() override { StartRoutine(Tick()); }
    void OnApplicationPause(bool isPaused) override;  // it stands still meanwhile

private:
    Routine Tick();
};
