// Marks an object that covers the whole menu while it is active, such as a reward's card. Meanwhile
// the map can't be dragged, and the top bar waits to count up what was gained.
#pragma once

#include "game/services/HeldSwitch.h"

class MenuCover : public Component {
public:
    static inline HeldSwitch IsMenuCovered;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
