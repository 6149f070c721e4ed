// Starts the ad service, and gives each place that offers a video its ID.
#pragma once

#include "engine/Component.h"

class FyberInitialization : public Component {
protected:
    void OnFirstFrame() override;
};
