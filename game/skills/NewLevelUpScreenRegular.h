// The screen on which the player chooses a skill. There is none yet: nobody levels up.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class NewLevelUpScreenRegular : public Component {
public:
    static inline Ref<NewLevelUpScreenRegular> Instance;
    void Initialize() {}
};
