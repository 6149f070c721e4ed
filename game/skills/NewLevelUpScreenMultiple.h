// The screen on which the player chooses several skills at once.
#pragma once

#include "game/skills/NewLevelUpScreen.h"

class NewLevelUpScreenMultiple : public NewLevelUpScreen {
public:
    static inline Ref<NewLevelUpScreenMultiple> Instance;
    bool StartTimer = false;  // one of two players is ready: the other has some seconds left
};
