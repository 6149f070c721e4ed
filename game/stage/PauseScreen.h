// The screen behind the pause button. Nobody shows one yet.
#pragma once

#include "engine/Component.h"

class PauseScreen : public Component {
public:
    static inline Ref<PauseScreen> Instance;
    void Init() {}
};
