// Applies the player's talents to the hero. Nobody owns talents yet.
#pragma once

#include "engine/Component.h"

class TalentManager : public Component {
public:
    static inline Ref<TalentManager> Instance;
    void StartRun(bool) {}
};
