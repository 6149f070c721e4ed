// Opens the menu to new players step by step.
#pragma once

#include <string>

#include "engine/Component.h"

class MenuTutorialManagerFreedom : public Component {
public:
    static inline Ref<MenuTutorialManagerFreedom> Instance;
    void FinishTutorialAutomatic() {}
    void SwipeEvent(int) {}  // the player has asked for that page
    void ItemCheckTut() {}   // there is something to wear
    void UnlockScreen(const std::string&, bool) {}
    void Button_ActivateNextInstruction(const std::string&) {}  // this one is done
};
