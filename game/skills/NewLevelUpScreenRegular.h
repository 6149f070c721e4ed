// The screen on which the player chooses a skill.
#pragma once

#include "engine/Component.h"

class NewLevelUpScreenRegular : public Component {
public:
    static inline Ref<NewLevelUpScreenRegular> Instance;
    void Initialize() {}
};
