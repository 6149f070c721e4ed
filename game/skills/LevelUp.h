// The older screen on which a skill is chosen. No stage has it any more.
#pragma once

#include "engine/Component.h"

class LevelUp : public Component {
public:
    static inline Ref<LevelUp> Instance;

    bool PlayerClicked = false, OtherPlayerClicked = false;
    int NumberOfClicks = 0;
    std::vector<int> playerClicks;  // the partners who have chosen, by actor

    void StartTimerCoroutine(bool) {}
};
