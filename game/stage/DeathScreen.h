// The end of a lost run.
#pragma once

#include "engine/Component.h"
#include "game/stage/EndScreen.h"

class DeathScreen : public EndScreen {
public:
    static inline Ref<DeathScreen> Instance;
};
