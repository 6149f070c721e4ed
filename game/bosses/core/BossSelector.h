// Chooses one of several bosses for a level; in a shared run the same one on both clients.
#pragma once

#include "engine/Component.h"

class BossSelector : public Component {
public:
    void SetPrevIndex(int) {}  // the partner's choice; it may be any number
};
