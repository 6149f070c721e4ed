// The earlier bot partner. It chooses a skill of its own on the older level-up screen.
#pragma once

#include "game/combat/PlayerBehavior.h"

class PlayerCoopFake : public PlayerBehavior {
public:
    static inline Ref<PlayerCoopFake> Instance;

    void CanTapLevelUp() {}  // the cards stand still
};
