// Lies over the whole menu as long as its object is active, like the card of a reward. Meanwhile
// the map stays where it is, and the top bar waits with what it has to count up.
#pragma once

#include "game/services/HeldSwitch.h"

class MenuCover : public Component {
public:
    static inline HeldSwitch IsMenuCovered;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
