// Opens the menu to new players step by step.
#pragma once

#include "engine/Component.h"

class MenuTutorialManagerFreedom : public Component {
public:
    static inline Ref<MenuTutorialManagerFreedom> Instance;
    void FinishTutorialAutomatic() {}
};
