// Starts the ad service and sets the ID of each placement that offers a video.
#pragma once

#include "engine/Component.h"

class FyberInitialization : public Component {
protected:
    void OnFirstFrame() override;
};
