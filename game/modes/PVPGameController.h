// The stage controller of a duel; exists only in that mode.
#pragma once

#include "game/stage/GameControl.h"

class CharacterBehavior;

class PVPGameController : public GameControl {
public:
    std::vector<Ref<CharacterBehavior>> PlayerEnemies;  // whom the hero fights; some may have left
};
