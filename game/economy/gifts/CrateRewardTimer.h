// Counts down to the next free crate.
#pragma once

#include "engine/Component.h"

class CrateRewardTimer : public Component {
public:
    void InitializeTimer() {}
};
