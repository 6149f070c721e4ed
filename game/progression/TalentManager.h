// Applies the player's talents to the hero.
#pragma once

#include "engine/Component.h"

class TalentManager : public Component {
public:
    static inline Ref<TalentManager> Instance;
    int LastAddedTalent = 0;  // whose purchase was sent last
    void StartRun(bool) {}
};
