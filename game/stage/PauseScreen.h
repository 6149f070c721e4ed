// The screen behind the pause button.
#pragma once

#include "engine/Component.h"

class PauseScreen : public Component {
public:
    static inline Ref<PauseScreen> Instance;
    void Init() {}
};
