// The controller of the level being played. There is none outside a run.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class GameControl : public Component {
public:
    static inline Ref<GameControl> Instance;
    ::GamePause GamePause = ::GamePause::NO;
};
