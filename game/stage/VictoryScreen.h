// The end of a won run.
#pragma once

#include "engine/Component.h"
#include "game/stage/EndScreen.h"

class VictoryScreen : public EndScreen {
public:
    static inline Ref<VictoryScreen> Instance;
    static void Open() {}
};
