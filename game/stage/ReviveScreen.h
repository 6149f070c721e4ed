// Offers to go on where the hero has died.
#pragma once

#include "engine/Component.h"

class ReviveScreen : public Component {
public:
    static inline Ref<ReviveScreen> Instance;
    bool StartCountdown = false;
    void ResetTimer() {}
};
