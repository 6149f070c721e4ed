// The stage controller of a boss hunt; exists only in that mode.
#pragma once

#include "game/stage/GameControl.h"

class BossHuntControl : public GameControl {
public:
    void EnableBossBehaviorTree() {}  // the boss begins to fight
};
