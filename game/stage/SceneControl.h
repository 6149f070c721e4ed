// Leads a run from level to level.
#pragma once

#include "engine/Component.h"

class SceneControl : public Component {
public:
    static inline Ref<SceneControl> Instance;
    static inline int CurrentScene = 0;  // number of the level being played, from 1; 0 in the menu
    static int LevelCount() { return 0; }
};
