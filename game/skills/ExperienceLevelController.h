// The hero's experience within a run. Level-ups do not exist yet, so none is ever pending.
#pragma once

#include "engine/Component.h"

class ExperienceLevelController : public Component {
public:
    static inline Ref<ExperienceLevelController> Instance;

    int LevelUpCounter = 0;  // level-ups earned and not yet chosen; exits wait for them
    void AddExperience(float, bool) {}

    static bool IsLevelUpPending() { return Instance && Instance->LevelUpCounter > 0; }
};
