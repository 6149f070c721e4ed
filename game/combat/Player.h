// The local hero.
#pragma once

#include "game/combat/PlayerBehavior.h"

class Player : public PlayerBehavior {
public:
    static inline Ref<Player> Instance;

    void Move() override {}
    void Attack() override {}
};
