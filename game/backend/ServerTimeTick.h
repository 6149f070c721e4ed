// Advances the server time between the backend's replies.
#pragma once

#include "engine/Component.h"

class ServerTimeTick : public Component {
protected:
    void OnFirstFrame() override { StartRoutine(Tick()); }
    void OnApplicationPause(bool isPaused) override;  // fetches the time again after a pause

private:
    Routine Tick();
};
